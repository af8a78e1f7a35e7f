#pragma once

#include "engine/scene/object.h"
#include "engine/scene/template.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace providers {

// One of the backend's own screens. It lies above the game, takes all input and survives scene loads.
class BackendScreen : public engine::Component {
 public:
  struct Card {
    enum class Look { Plain, Highlighted, Done };

    std::string caption;
    std::string icon;
    int amount = 0;
    Look look = Look::Plain;
  };
  struct Contents {
    std::string title;
    std::string icon;
    std::string text;
    std::vector<Card> cards;
    // The main button runs the action and closes the screen.
    std::string actionLabel = "OK";
    engine::Action onAction;
    engine::Action onOpened;
    engine::Action onClosed;
    // For a screen that the player may not have asked for.
    bool waitsForQuiet = false;
  };

  void Open(Contents contents);
  void Describe(engine::Fields& fields) override;

 private:
  void OnUpdate() override;
  void AddCard(const Card& card);
  void OnActionButton();
  void Close();

  engine::Ref<engine::Text> _title;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Text> _text;
  engine::Ref<engine::Text> _actionLabel;
  engine::Ref<engine::Object> _cards;
  // One for each look.
  std::array<engine::Template, 3> _cardTemplates;

  // Empty once it has been closed.
  std::optional<Contents> _contents;
};

// Shows the backend's screens one at a time, in order of asking. One that waits for quiet lets the others pass.
class BackendScreens : public engine::Tracked {
 public:
  // A screen whose title is already shown or waiting is dropped, but may end the wait of that one.
  void Show(BackendScreen::Contents contents);
  // Called once a frame, with whether the player is free to be interrupted.
  void Update(bool isQuiet);

 private:
  void OpenNext();
  void OnClosed();

  std::optional<std::string> _shownTitle;
  std::deque<BackendScreen::Contents> _waiting;
  float _quietSeconds = 0;
};

}  // namespace providers
