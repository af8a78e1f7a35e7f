/*
 * Shows one request as a bubble with an icon for each open action, a time bar and a child whose
 * mood follows the bar. Show() builds the icons and queues the entrance, OnUpdate() drives the
 * queue, the background and the bar, and OnRequestEnded() queues the exit. When the queue runs
 * out, OnAnimationsComplete() reports a closed bubble and shows a request that arrived in the
 * meantime. Init() has to come first, because it connects that last step.
 */
#include "game/time_management/requests/ui_request.h"

#include "engine/animation/cutout_rig.h"
#include "engine/base/numbers.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/time_management/effects/particles.h"
#include "game/time_management/requests/bubble_commands.h"

namespace game::nursery {

void ChildSkeletonAnimations::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, happyAnimation, neutralAnimation, sadAnimation);
}

void ChildSkeletonAnimations::Play(const std::string& animation) {
  GetComponent<CutoutRig>()->SetAnimation(animation, true);
}

void UIAction::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, actionIcons, tresholds, icon, timer);
}

void UIAction::Init(RequestActionPtr shown, float holdTime) {
  action = std::move(shown);
  actionHoldTime = holdTime;
  if (const auto button = GetComponent<Button>()) button->interactable = false;
  const auto entry = std::ranges::find(actionIcons, action->actionType, &ActionIcon::actionId);
  if (entry == actionIcons.end()) {
    GameLog::LogError("Icon for action " + action->actionType + " not found!");
  } else {
    icon->SetPicture(entry->icon);
  }
  // The timer stands full until StartCountdown(), which waits for the action's onShowed.
  isActive = false;
  SetTime(1);
}

void UIAction::SetTime(float fraction) {
  timer->fillAmount = fraction;
  timer->object->SetAngles({0, 0, (1 - fraction) * 180});
  timer->color = {0, 1, 0, 1};
  for (const ColorSettings& step : tresholds) {
    if (step.threshold < fraction) break;
    timer->color = step.color;
  }
}

void UIAction::StartCountdown() {
  isActive = true;
  action->onShowed.Remove(this, &UIAction::StartCountdown);
}

void UIAction::OnPointerDown(const PointerEvent&) {
  isButtonPressed = true;
  buttonPressTime = 0;
}

void UIAction::OnUpdate() {
  if (isActive) SetTime(action->FractionLeft());
  if (!isButtonPressed) return;
  buttonPressTime += Time().delta;
  if (buttonPressTime <= actionHoldTime) return;
  // Ends the press, so holding on does not fire again until the pointer goes down anew.
  isButtonPressed = false;
  onActionPressed();
}

void UIRequest::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, childsSkins, loadingAnimationText, loadingAnimationTime, requestFadeInTime, actionFadeInTime,
         tmVFXManager, requestBg, requestBgSizeIncrease, requestBgSizeInitialSize, requestBgSizeFullYSize,
         requestBgAdjustSpeed, requestBgAdjustYSpeed, actionIconPrefab, childSkeletonAnimations, skeletonAnimation,
         actionContainer, timerBar, timeLimitSteps);
}

void UIRequest::Init(float holdTime, float closeDelay, float animalHappyThreshold) {
  actionHoldTime = holdTime;
  failedActionCloseDelay = closeDelay;
  // The first step's limit comes from the caller, so the child stops being happy at that share of
  // time.
  if (!timeLimitSteps.empty()) timeLimitSteps.front().minTimeLeft = animalHappyThreshold;
  animations.onComplete = {this, &UIRequest::OnAnimationsComplete};
}

void UIRequest::Show(OrderRequestPtr shown) {
  if (IsAnimating()) {
    // Only the latest request waits; an earlier one in this place is replaced.
    delayedRequest = std::move(shown);
    return;
  }
  skeletonAnimation->SetActive(true);
  childSkeletonAnimations->PlayHappyAnimation();
  activeStep = Mood::Happy;
  requestBg->GetComponent<CanvasGroup>()->alpha = 1;
  requestBg->SetActive(true);
  request = std::move(shown);
  request->onComplete.Add(this, &UIRequest::OnRequestEnded);
  for (const auto& action : request->actions) {
    if (!action->isFinished) AddIcon(action);
  }

  // No bubble is passed, so onActionShowed() is called for the icons' fades only.
  animations.Push<FadeInCommand>(actionContainer->GetComponent<CanvasGroup>(), requestFadeInTime, true, nullptr);
  animations.Push<DisplayRequestLoadingCommand>(loadingAnimationText, loadingAnimationTime);
  animations.Push<SpawnActionsCommand>(uiActions, this);
  // The icons appear from the last to the first.
  for (auto icon = uiActions.rbegin(); icon != uiActions.rend(); ++icon) {
    animations.Push<FadeInCommand>((*icon)->GetComponent<CanvasGroup>(), actionFadeInTime, true, this);
  }
  skeletonAnimation->SetLook(MyExtensions::GetRandom(childsSkins));
  UpdateTimeBar();
  requestBg->SetSize(backgroundSize = requestBgSizeInitialSize);
  requestBgSizeGoalYSize = requestBgSizeInitialSize.y;
  animations.startProccessing();
  SetActive(true);
}

void UIRequest::AddIcon(const RequestActionPtr& action) {
  const auto icon = uiActions.emplace_back(Instantiate<UIAction>(actionIconPrefab, actionContainer->object));
  icon->Init(action, actionHoldTime);
  // Cancels a mirrored bubble: a scale of -1 on both gives 1, so the picture is not reversed.
  icon->object->scale.x = Sign(object->scale.x);
  icon->SetActive(false);
  action->onShowed.Add(icon, &UIAction::StartCountdown);
  action->onCompleted.Add(this, [this](RequestAction& served) {
    FinishAction(served);
    UpdateTimeBar();
  });
  // An expired action keeps its icon. Only a finished one loses it before the request ends.
  action->onExpired.Add(this, &UIRequest::UpdateTimeBar);
  icon->onActionPressed.Add(this, [this, action] { onActionClicked(*action); });
}

Ref<RectTransform> UIRequest::GetUIAction(const RequestAction& action) const {
  for (const auto& icon : uiActions) {
    if (icon->action.get() == &action) return RectOf(icon);
  }
  return nullptr;
}

void UIRequest::OnUpdate() {
  animations.Update();
  ResizeBackground();
  UpdateTimeBar();
}

// The width follows the icons' container, and the height follows its goal. The event comes in the
// update that reaches both, and not while the size already fits.
void UIRequest::ResizeBackground() {
  const Vec2 expected(actionContainer->Width() + requestBgSizeIncrease, requestBgSizeGoalYSize);
  if (backgroundSize == expected) return;
  backgroundSize = {MoveTowards(backgroundSize.x, expected.x, requestBgAdjustSpeed * Time().delta),
                    MoveTowards(backgroundSize.y, expected.y, requestBgAdjustYSpeed * Time().delta)};
  requestBg->SetSize(backgroundSize);
  if (backgroundSize == expected) onBgSizeSettled();
}

// Adds up the icons that are left: limits of 60 and 40 with 30 and 20 used give 1 - 50 / 100 =
// 0.5. A served action's icon is removed, so its time no longer counts.
void UIRequest::UpdateTimeBar() {
  float limit = 0, passed = 0;
  bool anyOpen = false;
  for (const auto& icon : uiActions) {
    anyOpen |= !icon->action->isFinished;
    limit += icon->action->actionExpirationTime;
    passed += icon->action->actionTimePassed;
  }
  // With nothing left to serve, the bar keeps its last value.
  if (!anyOpen || timeLimitSteps.empty()) return;
  const float fraction = limit > 0 ? Clamp01(1 - passed / limit) : 0;
  // Expects the limits from high to low. With 0.6 and 0.3, a fraction of 0.5 stops at step 1. The
  // last step has no lower end.
  size_t step = 0;
  while (step + 1 < timeLimitSteps.size() && timeLimitSteps[step].minTimeLeft >= fraction) ++step;
  timerBar->fillAmount = fraction;
  timerBar->color = timeLimitSteps[step].color;
  // The mood only falls until the next Show(). Extra time can bring back the bar's colour, but not
  // the child's smile.
  if (step == 1 && activeStep == Mood::Happy) {
    childSkeletonAnimations->PlayNeutralAnimation();
    activeStep = Mood::Neutral;
  } else if (step == 2 && activeStep != Mood::Sad) {
    childSkeletonAnimations->PlaySadAnimation();
    activeStep = Mood::Sad;
  }
}

void UIRequest::FinishAction(RequestAction& action) {
  const auto found = std::ranges::find_if(uiActions, [&](const auto& icon) { return icon->action.get() == &action; });
  // OnRequestEnded() calls this for all actions, including those whose icons have already gone.
  if (found == uiActions.end()) return;
  const Ref<UIAction> icon = *found;
  uiActions.erase(found);
  icon->StopCountdown();
  // The icon gives the smoke its position, so it is destroyed only once the effect has started.
  animations.Push<PlayUIVFXCommand>(tmVFXManager, tmVFXManager->smokeWhiteVFXPrefab, icon->object)
      ->onCommandStarted.Add(icon, [icon] { Destroy(icon->object); });
  animations.startProccessing();
}

void UIRequest::OnRequestEnded() {
  const bool served = request->Succeed;
  UpdateTimeBar();
  for (const auto& action : request->actions) FinishAction(*action);
  requestBgSizeGoalYSize = requestBgSizeInitialSize.y;
  // Makes the text ready for the next request, since the loading command ends by switching it off.
  loadingAnimationText->SetText("");
  loadingAnimationText->SetActive(true);

  const Ref<Object> baby = skeletonAnimation->object;
  // The bubble fades first, and after a failure the baby stays for the delay. It is then hidden,
  // and the effect plays in its place. The object itself goes last, because its OnUpdate() drives
  // this queue.
  animations.Push<FadeOutCommand>(requestBg->GetComponent<CanvasGroup>(), actionFadeInTime);
  if (!served) animations.Push<DelayCommand>(failedActionCloseDelay);
  animations.Push<SetActiveCommand>(baby, false);
  animations.Push<PlayUIVFXCommand>(
      tmVFXManager, served ? tmVFXManager->smallConfettiVFXPrefab : tmVFXManager->smokeWhiteVFXPrefab, baby);
  animations.Push<SetActiveCommand>(object, false);
  // Tells OnAnimationsComplete() that the queue's end now means a closed bubble, not a finished
  // entrance.
  isClosing = true;
  animations.startProccessing();
}

void UIRequest::OnAnimationsComplete() {
  if (isClosing) {
    // Cleared before the listeners run, so the closing is reported once.
    isClosing = false;
    onRequestCompleteAnimationFinished();
  }
  // A buy-off may have served the waiting request before it was ever seen.
  const OrderRequestPtr next = std::exchange(delayedRequest, nullptr);
  if (next && !next->completed) Show(next);
}

}  // namespace game::nursery
