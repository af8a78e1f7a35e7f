#pragma once

#include "game/prelude.h"

namespace game {

// The texts of the privacy window's main screen.
struct PrivacyPolicyMain {
  void Describe(Fields& fields) { FIELDS(fields, accept, rejectAll, settings, description); }

  std::string accept, rejectAll, settings, description;
};

// A company with which data is shared.
struct PrivacyPolicyPartner {
  void Describe(Fields& fields) { FIELDS(fields, name, url); }

  std::string name, url;
};

// The texts of the settings screen.
struct PrivacyPolicySettings {
  void Describe(Fields& fields) {
    FIELDS(fields, privacyPolicyUrl, save, rejectAll, title, personalisedContent, personalisedAds, rememberSettings,
           understandHow, socialMedia, description, learnMore, learnMoreUrl, partners, privacyPolicy);
  }

  std::string title, description, save, rejectAll;
  std::string personalisedContent, personalisedAds, rememberSettings, understandHow, socialMedia;
  std::string learnMore, learnMoreUrl, privacyPolicy, privacyPolicyUrl;
  std::vector<PrivacyPolicyPartner> partners;
};

// The texts of the information screen.
struct PrivacyPolicyInfo {
  void Describe(Fields& fields) { FIELDS(fields, description, ok); }

  std::string description, ok;
};

// The privacy window's texts in one language.
struct PrivacyPolicy {
  void Describe(Fields& fields) { FIELDS(fields, locale, main, settings, info); }

  std::string locale;
  PrivacyPolicyMain main;
  PrivacyPolicySettings settings;
  PrivacyPolicyInfo info;
};

// The privacy texts in the SDK's game configuration.
struct PrivacyPolicyConfiguration {
  void Describe(Fields& fields) { FIELDS(fields, privacyPolicies); }

  // The first policy of that locale, else the first of "en", else null.
  const PrivacyPolicy* FindOrEnglish(std::string_view locale) const {
    auto found = std::ranges::find(privacyPolicies, locale, &PrivacyPolicy::locale);
    if (found == privacyPolicies.end()) found = std::ranges::find(privacyPolicies, "en", &PrivacyPolicy::locale);
    return found == privacyPolicies.end() ? nullptr : &*found;
  }

  std::vector<PrivacyPolicy> privacyPolicies;
};

}  // namespace game
