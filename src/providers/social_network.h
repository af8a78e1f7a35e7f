#pragma once

#include "engine/base/event.h"
#include "engine/graphics/picture.h"

namespace providers {

// The current login of the social network. The token is a secret: never log or store it.
struct SocialLogin {
  std::string userId;
  std::string token;
  std::vector<std::string> permissions;
};

// The answer to any request to the social network.
struct SocialResult {
  bool Succeeded() const { return error.empty() && !cancelled && !rawResult.empty(); }

  std::string error;
  bool cancelled = false;
  std::string rawResult;
  // Of a picture request.
  engine::PicturePtr picture;
  // Of an app request.
  std::string requestId;
  std::vector<std::string> recipients;
};

// An invitation that the player sends to friends of their choice.
struct AppRequest {
  std::string message;
  std::string title;
  std::vector<std::string> filters;
};

// A post on the player's feed.
struct FeedPost {
  std::string link;
  std::string linkName;
  std::string caption;
  std::string description;
  std::string picture;
};

// The social network's client.
class SocialNetwork {
 public:
  using Callback = engine::Event<const SocialResult&>;

  virtual ~SocialNetwork() = default;

  // `onHideGame` gets false when the network's own screens cover the game, and true when they have gone.
  virtual void Init(engine::Event<> onInitComplete, engine::Event<bool> onHideGame) = 0;
  virtual bool IsInitialized() const = 0;
  virtual void ActivateApp() = 0;

  virtual void LogIn(const std::vector<std::string>& readPermissions, Callback onDone) = 0;
  virtual void LogOut() = 0;
  virtual std::optional<SocialLogin> CurrentLogin() const = 0;
  bool IsLoggedIn() const { return CurrentLogin().has_value(); }

  virtual void GetGraph(const std::string& path, Callback onDone) = 0;
  virtual void SendAppRequest(const AppRequest& request, Callback onDone) = 0;
  virtual void ShareOnFeed(const FeedPost& post, Callback onDone) = 0;
  virtual bool IsAppInstalled(const std::string& packageName) const = 0;
};

}  // namespace providers
