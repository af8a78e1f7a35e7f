/*
 * Shows a title and a link's text and keeps the address, so that OpenLink opens the one given to
 * the last Setup.
 */
#include "game/maker_sdk/partner_container_view.h"

#include "engine/base/device.h"

namespace game {

void PartnerContainerView::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _title, _link);
  METHODS(fields, OpenLink);
}

void PartnerContainerView::Setup(const std::string& title, const std::string& url) {
  _title->SetText(title);
  _link->SetText(url);
  _url = url;
}

void PartnerContainerView::OpenLink() { Slot<Device>().OpenUrl(_url); }

}  // namespace game
