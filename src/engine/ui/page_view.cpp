#include "engine/ui/page_view.h"

#include "engine/ui/button.h"
#include "engine/ui/layout.h"

namespace engine {
namespace {

// A drag turns the page if it goes this share of the way, counting where a flick would carry it in this time.
constexpr float kTurnShare = 0.2f;
constexpr float kFlickSeconds = 0.15f;
constexpr float kSettleRate = 12;

}  // namespace

PageView::PageView() {
  horizontal = true;
  vertical = false;
}

void PageView::Describe(Fields& fields) {
  ScrollView::Describe(fields);
  FIELDS(fields, onPageChange);
  fields.Optional("nextButton", nextButton_);
  fields.Optional("previousButton", previousButton_);
  METHODS(fields, NextPage, PreviousPage, GoToPage);
}

void PageView::OnCreate() {
  content->SetAnchors(Vec2(0), Vec2(1));
  content->object->GetOrAddComponent<Layout>()->direction = LayoutDirection::Pages;
  ScrollView::OnCreate();
  SetButtons(nextButton_, previousButton_);
}

int PageView::PageCount() const { return static_cast<int>(content->ChildRects().size()); }

Vec2 PageView::ContentSize() { return content->Size() * Vec2(PageCount(), 1); }

void PageView::GoToPage(int page) {
  page = std::max(0, std::min(page, PageCount() - 1));
  const bool changed = std::exchange(page_, page) != page;
  UpdateButtons();
  if (changed) onPageChange(page);
}

void PageView::OnEndDrag(const PointerEvent& event) {
  ScrollView::OnEndDrag(event);
  const float width = std::max(1.0f, content->Width());
  const float pagesMoved = (Offset().x + velocity_.x * kFlickSeconds) / width - page_;
  StopMovement();
  if (std::abs(pagesMoved) > kTurnShare) GoToPage(page_ + (pagesMoved > 0 ? 1 : -1));
}

void PageView::Glide(float seconds) {
  GoToPage(page_);  // Pages may have come or gone.
  const float rest = page_ * content->Width();
  const float remaining = (Offset().x - rest) * std::exp(-kSettleRate * seconds);
  SetOffset({std::abs(remaining) < 0.25f ? rest : rest + remaining, 0});
}

void PageView::SetButtons(Ref<Button> next, Ref<Button> previous) {
  if (nextButton_) nextButton_->onClick.Remove(this, &PageView::NextPage);
  if (previousButton_) previousButton_->onClick.Remove(this, &PageView::PreviousPage);
  nextButton_ = next;
  previousButton_ = previous;
  if (next) next->onClick.Add(this, &PageView::NextPage);
  if (previous) previous->onClick.Add(this, &PageView::PreviousPage);
  UpdateButtons();
}

void PageView::UpdateButtons() {
  if (nextButton_) nextButton_->interactable = page_ + 1 < PageCount();
  if (previousButton_) previousButton_->interactable = page_ > 0;
}

}  // namespace engine
