/*
 * Fills an overlay from a Contents value and runs the queue behind it. Show adds a request,
 * OpenNext takes the first entry that may open, and the closing screen's onClosed leads through
 * OnClosed back to OpenNext, so that closing one screen opens the next. Update measures the quiet
 * time that some entries wait for.
 */
#include "providers/local/backend/backend_screen.h"

#include "engine/base/format.h"
#include "engine/graphics/picture.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/widgets.h"

namespace providers {

using namespace engine;

namespace {

// Longer than the gap between two of the game's screens that follow each other.
constexpr float kQuietSeconds = 1;

PicturePtr IconOf(const std::string& name) { return Picture::Load(name.empty() ? "icons/gift" : name); }

}  // namespace

void BackendScreen::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _title, _icon, _text, _actionLabel, _cards, _cardTemplates);
  METHODS(fields, OnActionButton, Close);
}

void BackendScreen::Open(Contents contents) {
  _contents = std::move(contents);
  _title->SetText(_contents->title);
  _icon->SetPicture(IconOf(_contents->icon));
  _text->SetText(_contents->text);
  _actionLabel->SetText(_contents->actionLabel);
  _cards->SetActive(!_contents->cards.empty());
  for (const Card& card : _contents->cards) AddCard(card);
  _contents->onOpened();
}

void BackendScreen::AddCard(const Card& card) {
  // The look's number is the index, so the templates must lie in the order Plain, Highlighted,
  // Done.
  const Ref<Object> made = Instantiate(_cardTemplates[static_cast<size_t>(card.look)], _cards);
  const auto write = [&made](std::string_view label, const std::string& text) {
    made->FindDescendant(label)->GetComponent<Text>()->SetText(text);
  };
  write("caption", card.caption);
  made->FindDescendant("icon")->GetComponent<Image>()->SetPicture(IconOf(card.icon));
  write("amount", FormatNumber(card.amount, "#,##0"));
}

void BackendScreen::OnUpdate() {
  if (Slot<Input>().KeyWentDownForOverlay(Key::Back)) Close();
}

void BackendScreen::OnActionButton() {
  if (_contents) _contents->onAction();
  Close();
}

void BackendScreen::Close() {
  if (!_contents) return;
  Destroy(object);
  // The contents are taken out before onClosed runs, so a second Close returns early and the
  // callback runs once. They live until the callback returns.
  std::exchange(_contents, std::nullopt)->onClosed();
}

void BackendScreens::Show(BackendScreen::Contents contents) {
  if (_shownTitle == contents.title) return;
  const auto same = std::ranges::find(_waiting, contents.title, &BackendScreen::Contents::title);
  if (same == _waiting.end()) {
    contents.onClosed.Add(this, &BackendScreens::OnClosed);
    _waiting.push_back(std::move(contents));
  } else if (!contents.waitsForQuiet) {
    same->waitsForQuiet = false;
  }
  OpenNext();
}

void BackendScreens::Update(bool isQuiet) {
  // Falls back to 0 while a screen is shown, so an entry that waits for quiet needs a full new
  // second after that screen closes.
  _quietSeconds = isQuiet && !_shownTitle ? _quietSeconds + Time().unscaledDelta : 0;
  OpenNext();
}

void BackendScreens::OpenNext() {
  const auto next = std::ranges::find_if(
      _waiting, [this](const auto& contents) { return !contents.waitsForQuiet || _quietSeconds >= kQuietSeconds; });
  if (_shownTitle || next == _waiting.end()) return;
  BackendScreen::Contents contents = std::move(*next);
  _waiting.erase(next);
  // Set before the screen opens: a Show called from onOpened then only queues, and one with this
  // title is dropped.
  _shownTitle = contents.title;
  const Ref<BackendScreen> screen = Instantiate<BackendScreen>("BackendOverlay");
  KeepAcrossLoads(screen->object);
  screen->Open(std::move(contents));
}

void BackendScreens::OnClosed() {
  _shownTitle.reset();
  OpenNext();
}

}  // namespace providers
