#include "engine/base/ref.h"

namespace engine {

Handle::Handle(const Tracked* target) : _token(target ? target->_self._token : nullptr) {
  if (_token) ++_token->uses;
}

Handle::Handle(const Handle& other) noexcept : _token(other._token) {
  if (_token) ++_token->uses;
}

Handle& Handle::operator=(const Handle& other) noexcept {
  Handle copy(other);
  std::swap(_token, copy._token);
  return *this;
}

Handle::~Handle() {
  if (_token && --_token->uses == 0) delete _token;
}

void Handle::ThrowDead(const char* use) const {
  // `use` is a signature ending in "[T = Type]".
  std::string_view type = use;
  type = type.substr(type.rfind("= ") + 2);
  type.remove_suffix(1);
  throw std::logic_error(fmt::format("Use of {} {}", _token ? "a destroyed" : "an empty reference to", type));
}

Tracked::Tracked() { _self._token = new Handle::Token{this, 1}; }

Tracked::~Tracked() { EndLife(); }

void Tracked::EndLife() { _self._token->target = nullptr; }

}  // namespace engine
