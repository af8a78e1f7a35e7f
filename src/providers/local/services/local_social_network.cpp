/*
 * Plays a social network from a local JSON file: requests open dialogs, and the player's taps
 * become the answers. A request first passes Refuses, which reports an unreachable network or a
 * missing login. LogIn, SendAppRequest and ShareOnFeed then call Ask, which keeps the callback in
 * _onAnswer until a tap ends in Answer; GetGraph needs no dialog and answers from the data. The
 * user, permissions and invitation times go through Remember and Recall, while the feed lives in
 * the object. No request can succeed before Init has.
 */
#include "providers/local/services/local_social_network.h"

#include "engine/base/clock.h"
#include "engine/base/content.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"
#include "engine/scene/template.h"
#include "engine/ui/widgets.h"

namespace providers {

using namespace engine;

namespace {

SocialResult Success(const Json& answer) { return {.rawResult = answer.Dump()}; }

int64_t NowInSeconds() { return Slot<Clock>().UtcNow().ToUnixSeconds(); }

}  // namespace

LocalSocialNetwork::LocalSocialNetwork()
    : LocalService("social"), _people(Slot<Content>().ReadJson("services/social.json")) {}

// onInitComplete is called after a failure too, so a caller learns the outcome from IsInitialized.
// When IsSilent holds, it is never called.
void LocalSocialNetwork::Init(Event<> onInitComplete, Event<bool> onHideGame) {
  if (IsSilent()) return;
  _onHideGame = std::move(onHideGame);
  Post([this, onInitComplete] {
    _initialized = !Fails();
    onInitComplete();
  });
}

// Nothing here is secret, so the token is made from the user id instead of being kept.
std::optional<SocialLogin> LocalSocialNetwork::CurrentLogin() const {
  const std::string user = Recall("user");
  if (!_initialized || user.empty()) return std::nullopt;
  // Permissions were joined with commas by LogIn. RemoveEmpty makes an empty list come back as no
  // permissions instead of one nameless permission.
  return SocialLogin{user, "local-token-" + user, Split(Recall("permissions"), ',', SplitOptions::RemoveEmpty)};
}

void LocalSocialNetwork::LogIn(const std::vector<std::string>& readPermissions, Callback onDone) {
  if (Refuses(onDone, /*needsLogin=*/false)) return;
  Ask("SocialLogin", std::move(onDone));
  for (const Json& account : _people["accounts"].Items()) {
    AddPerson("SocialAccountRow", account)
        ->GetComponentInChildren<Button>()
        ->onClick.Add(this, [this, id = account["id"].AsString(), readPermissions] {
          // The login is stored before Answer, so that onDone already finds it in CurrentLogin.
          Remember("user", id);
          Remember("permissions", Join(readPermissions, ","));
          Answer(Success(Json::Object({{"user_id", id}})));
        });
  }
}

void LocalSocialNetwork::LogOut() { Remember("user", ""); }

void LocalSocialNetwork::GetGraph(const std::string& path, Callback onDone) {
  // Graph runs now and its result is captured, so a login or invitation that changes later does
  // not alter this answer.
  if (!Refuses(onDone, /*needsLogin=*/true)) Post([onDone, result = Graph(path)] { onDone(result); });
}

SocialResult LocalSocialNetwork::Graph(const std::string& path) const {
  if (path == "me/friends") {
    Json friends = Json::Array();
    for (const Json& person : _people["friends"].Items()) {
      if (Plays(person)) friends.Push(Json::Object({{"id", person["id"]}, {"name", person["name"]}}));
    }
    return Success(Json::Object({{"data", friends}}));
  }
  // Takes the part before the first slash or question mark: "me/picture?type=large" gives "me",
  // and a plain id stays whole because find_first_of returns npos.
  const std::string node = path.substr(0, path.find_first_of("/?"));
  const Json* person = FindPerson(node == "me" ? Recall("user") : node);
  if (!person) return {.error = "No such person: " + node};
  SocialResult result = Success(Json::Object({{"id", (*person)["id"]}, {"name", (*person)["name"]}}));
  if (Contains(path, "/picture")) result.picture = Picture::Load((*person)["picture"].AsString());
  return result;
}

void LocalSocialNetwork::SendAppRequest(const AppRequest& request, Callback onDone) {
  if (Refuses(onDone, /*needsLogin=*/true)) return;
  Ask("SocialRequest", std::move(onDone));
  SetText(Find("Heading"), request.title);
  SetText(Find("Message"), request.message);
  const bool onlyNonUsers = std::ranges::count(request.filters, "app_non_users") > 0;
  OrderedMap<std::string, Ref<Toggle>> choices;
  for (const Json& person : _people["friends"].Items()) {
    if (onlyNonUsers && Plays(person)) continue;
    choices.Set(person["id"].AsString(), AddPerson("SocialFriendRow", person)->GetComponentInChildren<Toggle>());
  }
  Find("Nobody")->SetActive(choices.empty());
  OnTap("SocialSend", [this, choices] {
    SocialResult result{.requestId = fmt::format("request-{}", NowInSeconds())};
    for (const auto& [id, choice] : choices) {
      if (!choice->IsOn()) continue;
      result.recipients.push_back(id);
      // The time of the first invitation is kept, since inviting again would otherwise restart the
      // wait that Plays measures.
      if (Recall("invited/" + id).empty()) Remember("invited/" + id, std::to_string(NowInSeconds()));
    }
    result.cancelled = result.recipients.empty();
    result.rawResult = Json::Object({{"request", result.requestId}, {"to", ToJson(result.recipients)}}).Dump();
    Answer(result);
  });
}

void LocalSocialNetwork::ShareOnFeed(const FeedPost& post, Callback onDone) {
  if (Refuses(onDone, /*needsLogin=*/true)) return;
  Ask("SocialShare", std::move(onDone));
  SetText(Find("Heading"), post.linkName);
  SetText(Find("Caption"), post.caption);
  SetText(Find("Message"), post.description);
  if (const PicturePtr picture = Picture::Find(post.picture))
    Find("Picture")->GetComponent<Image>()->SetPicture(picture);
  OnTap("SocialPost", [this, post] {
    feed.push_back(post);
    Answer(Success(Json::Object({{"post_id", static_cast<int>(feed.size())}})));
  });
}

bool LocalSocialNetwork::Refuses(const Callback& onDone, bool needsLogin) {
  // A silent service ends the request without an answer, so onDone is never called.
  if (IsSilent()) return true;
  const std::string error = Fails() || !_initialized      ? "The network cannot be reached"
                            : needsLogin && !IsLoggedIn() ? "Nobody is logged in"
                                                          : "";
  if (!error.empty()) Post([onDone, error] { onDone({.error = error}); });
  return !error.empty();
}

void LocalSocialNetwork::Ask(const std::string& templateName, Callback onDone) {
  // A request still open is answered as cancelled before its callback is overwritten; otherwise
  // its caller would never hear back.
  if (_onAnswer) Answer({.cancelled = true});
  _onAnswer = std::move(onDone);
  OpenDialog(templateName);
  OnTap("SocialCancel", [this] { Answer({.cancelled = true}); });
  DismissWith("SocialCancel");
  Post([this] { _onHideGame(false); });
}

void LocalSocialNetwork::Answer(SocialResult result) {
  CloseDialog();
  // The exchange empties _onAnswer before onDone runs, so an onDone that starts another request
  // does not cancel this one again. Answer needs an open request, because the optional is
  // dereferenced.
  Post([this, onDone = *std::exchange(_onAnswer, std::nullopt), result] {
    _onHideGame(true);
    onDone(result);
  });
}

// The row goes into the List of the open dialog, so Ask must come first.
Ref<Object> LocalSocialNetwork::AddPerson(const std::string& templateName, const Json& person) {
  const Ref<Object> row = Instantiate(templateName, Find("List"));
  row->name = person["name"].AsString();
  SetText(row->FindDescendant("Name"), row->name);
  row->FindDescendant("Picture")->GetComponent<Image>()->SetPicture(Picture::Load(person["picture"].AsString()));
  return row;
}

// Accounts are searched before friends, so an id found in both gives the account. The result
// points into _people, which is filled once, in the constructor.
const Json* LocalSocialNetwork::FindPerson(const std::string& id) const {
  for (const char* group : {"accounts", "friends"}) {
    for (const Json& person : _people[group].Items()) {
      if (person["id"].Text() == id) return &person;
    }
  }
  return nullptr;
}

bool LocalSocialNetwork::Plays(const Json& person) const {
  const std::optional<int64_t> invitedAt = ParseInt64(Recall("invited/" + person["id"].AsString()));
  // An invitation counts once it is old enough: sent at 1000 with a wait of 60, it makes the
  // friend a player from 1060 on.
  return person["plays"].AsBool() ||
         (invitedAt && NowInSeconds() - *invitedAt >= _people["secondsFromInviteToInstall"].AsInt());
}

}  // namespace providers
