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
  fields.Optional("nextButton", _nextButton);
  fields.Optional("previousButton", _previousButton);
  METHODS(fields, NextPage, PreviousPage, GoToPage);
}

void PageView::OnCreate() {
  content->SetAnchors(Vec2(0), Vec2(1));
  content->object->GetOrAddComponent<Layout>()->direction = LayoutDirection::Pages;
  ScrollView::OnCreate();
  SetButtons(_nextButton, _previousButton);
}

int PageView::PageCount() const { return static_cast<int>(content->ChildRects().size()); }

Vec2 PageView::ContentSize() { return content->Size() * Vec2(PageCount(), 1); }

void PageView::GoToPage(int page) {
  page = std::max(0, std::min(page, PageCount() - 1));
  const bool changed = std::exchange(_page, page) != page;
  UpdateButtons();
  if (changed) onPageChange(page);
}

void PageView::OnEndDrag(const PointerEvent& event) {
  ScrollView::OnEndDrag(event);
  const float width = std::max(1.0f, content->Width());
  const float pagesMoved = (Offset().x + _velocity.x * kFlickSeconds) / width - _page;
  StopMovement();
  if (std::abs(pagesMoved) > kTurnShare) GoToPage(_page + (pagesMoved > 0 ? 1 : -1));
}

void PageView::Glide(float seconds) {
  GoToPage(_page);  // Pages may have come or gone.
  const float rest = _page * content->Width();
  const float remaining = (Offset().x - rest) * std::exp(-kSettleRate * seconds);
  SetOffset({std::abs(remaining) < 0.25f ? rest : rest + remaining, 0});
}

void PageView::SetButtons(Ref<Button> next, Ref<Button> previous) {
  if (_nextButton) _nextButton->onClick.Remove(this, &PageView::NextPage);
  if (_previousButton) _previousButton->onClick.Remove(this, &PageView::PreviousPage);
  _nextButton = next;
  _previousButton = previous;
  if (next) next->onClick.Add(this, &PageView::NextPage);
  if (previous) previous->onClick.Add(this, &PageView::PreviousPage);
  UpdateButtons();
}

void PageView::UpdateButtons() {
  const auto offer = [](Ref<Button> button, bool hasPage) {
    if (!button) return;
    button->interactable = hasPage;
    button->object->hidden = !hasPage;
  };
  offer(_nextButton, _page + 1 < PageCount());
  offer(_previousButton, _page > 0);
}

}  // namespace engine
