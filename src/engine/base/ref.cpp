#include "engine/base/ref.h"

namespace engine {

Handle::Handle(const Tracked* target) : token_(target ? target->self_.token_ : nullptr) {
  if (token_) ++token_->uses;
}

Handle::Handle(const Handle& other) noexcept : token_(other.token_) {
  if (token_) ++token_->uses;
}

Handle& Handle::operator=(const Handle& other) noexcept {
  Handle copy(other);
  std::swap(token_, copy.token_);
  return *this;
}

Handle::~Handle() {
  if (token_ && --token_->uses == 0) delete token_;
}

void Handle::ThrowDead(const char* use) const {
  // `use` is a signature ending in "[T = Type]".
  std::string_view type = use;
  type = type.substr(type.rfind("= ") + 2);
  type.remove_suffix(1);
  throw std::logic_error(fmt::format("Use of {} {}", token_ ? "a destroyed" : "an empty reference to", type));
}

Tracked::Tracked() { self_.token_ = new Handle::Token{this, 1}; }

Tracked::~Tracked() { EndLife(); }

void Tracked::EndLife() { self_.token_->target = nullptr; }

}  // namespace engine
