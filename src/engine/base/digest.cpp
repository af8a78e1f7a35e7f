#include "engine/base/digest.h"

#include <fmt/format.h>
#include <openssl/evp.h>

#include <stdexcept>

namespace engine {
namespace {

std::string HexDigest(std::string_view bytes, const EVP_MD* algorithm) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  if (EVP_Digest(bytes.data(), bytes.size(), digest, &size, algorithm, nullptr) != 1) {
    throw std::runtime_error("The digest could not be computed");
  }
  return fmt::format("{:02x}", fmt::join(digest, digest + size, ""));
}

}  // namespace

std::string Sha1(std::string_view bytes) { return HexDigest(bytes, EVP_sha1()); }

std::string Sha256(std::string_view bytes) { return HexDigest(bytes, EVP_sha256()); }

}  // namespace engine
