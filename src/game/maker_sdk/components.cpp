/*
 * Registers the SDK's scene components and adds a check of its settings file to the content
 * checks.
 */
#include "game/maker_sdk/components.h"

#include "engine/base/content.h"
#include "game/maker_sdk/age_gate_helper.h"
#include "game/maker_sdk/nexaro.h"
#include "game/maker_sdk/partner_container_view.h"

namespace game {
namespace {

void CheckSettings(ContentCheck& check) {
  CheckingContext context(check, std::string(NexaroSettings::kFile));
  // These settings are thrown away; only the reading matters, done in a context tied to the check
  // and the file's name.
  NexaroSettings settings;
  Codec<NexaroSettings>::Read(Slot<Content>().ReadJson(NexaroSettings::kFile), settings, context);
}

}  // namespace

void RegisterMakerSdkComponents(ComponentRegistry& registry) {
  registry.AddAll<AgeGateHelper, Nexaro, PartnerContainerView>();
  Slot<ContentCheck>().AddCheck(CheckSettings);
}

}  // namespace game
