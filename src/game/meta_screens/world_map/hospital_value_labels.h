/*
 * Declares the labels that write a hospital's figures. Init is the common entry and calls the
 * private ValueOf, which each label overrides; the template in between adds a format that can be
 * set per label.
 */
#pragma once

#include "game/prelude.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

// The first entry in each of these lists must be the one with both figures, since Written
// recognises it by its zero value. JustTotal is looked up by name and must exist in each.
NAMED_ENUM(BedsValueFormat, OccupiedByTotal, JustOccupied, JustTotal, Unoccupied);
NAMED_ENUM(PatientsValueFormat, CurrentByTotal, JustCurrent, JustTotal);
NAMED_ENUM(StaffValueFormat, OwnedByTotal, JustOwned, JustTotal);

// Writes one figure of a hospital into the text on its object.
class HospitalValueLabel : public Component {
 public:
  // Leaves the text as it is for an event hospital.
  void Init(const std::string& hospitalId);

 private:
  virtual std::string ValueOf(const std::string& hospitalId) const = 0;
};

template <class ValueFormat>
class FormattedHospitalValueLabel : public HospitalValueLabel {
 public:
  void Describe(Fields& fields) override {
    HospitalValueLabel::Describe(fields);
    FIELDS(fields, format);
  }

  // Starts as the first entry, so an unset label shows both figures.
  ValueFormat format{};
};

class HospitalBedsValueGetterBehaviour : public FormattedHospitalValueLabel<BedsValueFormat> {
  std::string ValueOf(const std::string& hospitalId) const override;
};

class HospitalPatientsValueGetterBehaviour : public FormattedHospitalValueLabel<PatientsValueFormat> {
  std::string ValueOf(const std::string& hospitalId) const override;
};

class HospitalStaffValueGetterBehaviour : public FormattedHospitalValueLabel<StaffValueFormat> {
  std::string ValueOf(const std::string& hospitalId) const override;
};

class HospitalPerksValueGetterBehaviour : public HospitalValueLabel {
  std::string ValueOf(const std::string& /*hospitalId*/) const override { return "66%"; }
};

}  // namespace game
