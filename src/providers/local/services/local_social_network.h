#pragma once

#include "engine/base/json.h"
#include "providers/local/services/local_service.h"
#include "providers/social_network.h"

namespace providers {

// The embedded social network, with the accounts and friends of content/services/social.json. An invited friend begins
// to play a little later.
class LocalSocialNetwork : public SocialNetwork, public LocalService {
 public:
  LocalSocialNetwork();

  void Init(engine::Event<> onInitComplete, engine::Event<bool> onHideGame) override;
  bool IsInitialized() const override { return _initialized; }
  void ActivateApp() override { ++activations; }
  void LogIn(const std::vector<std::string>& readPermissions, Callback onDone) override;
  void LogOut() override;
  std::optional<SocialLogin> CurrentLogin() const override;
  void GetGraph(const std::string& path, Callback onDone) override;
  void SendAppRequest(const AppRequest& request, Callback onDone) override;
  void ShareOnFeed(const FeedPost& post, Callback onDone) override;
  bool IsAppInstalled(const std::string& /*packageName*/) const override { return false; }

  int activations = 0;
  // What the player has posted in this run.
  std::vector<FeedPost> feed;

 private:
  // Answers for a service that is not working or has no user; true if the request is then over.
  bool Refuses(const Callback& onDone, bool needsLogin);
  // Opens a dialog whose cancel button answers `onDone`.
  void Ask(const std::string& templateName, Callback onDone);
  void Answer(SocialResult result);
  engine::Ref<engine::Object> AddPerson(const std::string& templateName, const engine::Json& person);
  const engine::Json* FindPerson(const std::string& id) const;
  bool Plays(const engine::Json& person) const;
  SocialResult Graph(const std::string& path) const;

  engine::Json _people;
  bool _initialized = false;
  engine::Event<bool> _onHideGame;
  // Of the open dialog.
  std::optional<Callback> _onAnswer;
};

}  // namespace providers
