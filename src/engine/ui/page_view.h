#pragma once

#include "engine/ui/scroll_view.h"

namespace engine {

class Button;

// A horizontal scroll view that comes to rest on whole pages: the content's children that are switched on.
class PageView : public ScrollView {
 public:
  PageView();
  void Describe(Fields& fields) override;
  void OnEndDrag(const PointerEvent& event) override;
  bool OnWheel(float /*notches*/) override { return false; }

  int PageCount() const;
  // These glide to the page and, if it is another one, raise the event at once.
  void GoToPage(int page);
  void NextPage() { GoToPage(_page + 1); }
  void PreviousPage() { GoToPage(_page - 1); }

  // The buttons turn the pages, and show while there is a page to turn to. Either may be null.
  void SetButtons(Ref<Button> next, Ref<Button> previous);

  Event<int> onPageChange;

 protected:
  void OnCreate() override;
  Vec2 ContentSize() override;
  void Glide(float seconds) override;

 private:
  void UpdateButtons();

  int _page = 0;
  Ref<Button> _nextButton;
  Ref<Button> _previousButton;
};

}  // namespace engine
