/*
 * Answers web requests from local handlers or, failing those, over the network with curl. Send()
 * queues a poll that holds the request weakly; in each frame Poll() first obeys a condition set
 * for the address, then tries the local handlers, and only then starts or moves on a Transfer.
 * Handler answers go through Accept(), while a Transfer writes straight into the request's
 * response. Both ways end in Finish(), which sets the error and drops the transfer. The longest
 * matching prefix decides both handler and condition.
 */
#include "engine/assets/web_request.h"

#include <curl/curl.h>

#include "engine/assets/loading.h"
#include "engine/base/ordered_map.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"

namespace engine {
namespace {

// An answer is held in memory. The largest that the game asks for, a film, has a few megabytes.
constexpr size_t kMostBytes = 64 << 20;

// Two separate maps, so a condition can also hold for addresses without a handler, which go to the
// network.
struct LocalServers {
  OrderedMap<std::string, LocalWeb::Handler> handlers;
  OrderedMap<std::string, LocalWeb::Condition> conditions;
};

// The entry whose key is the longest prefix of the address, or null.
template <class Value>
const std::pair<const std::string, Value>* BestMatch(const OrderedMap<std::string, Value>& map, std::string_view url) {
  const std::pair<const std::string, Value>* best = nullptr;
  for (const auto& entry : map) {
    // Two different prefixes of one address cannot have the same length, so there are no ties.
    if (url.starts_with(entry.first) && (!best || entry.first.size() > best->first.size())) best = &entry;
  }
  return best;
}

std::string Unescape(const std::string& text) {
  int length = 0;
  // A length of 0 makes curl measure the text itself. The decoded length is used because "%00" may
  // put a zero byte inside the result, which curl_free must release. A failure gives an empty
  // text.
  const std::unique_ptr<char, decltype(&curl_free)> plain(curl_easy_unescape(nullptr, text.c_str(), 0, &length),
                                                          &curl_free);
  return plain ? std::string(plain.get(), static_cast<size_t>(length)) : "";
}

}  // namespace

// A request on the network, moved on without ever blocking.
class WebRequest::Transfer {
 public:
  // Holds a reference into the request, which owns this object and must outlive it.
  explicit Transfer(WebRequest& request) : _response(request._response) {
    constexpr long kTimeoutSeconds = 30;
    constexpr long kMostRedirects = 8;
    curl_easy_setopt(_easy, CURLOPT_URL, request._url.c_str());
    curl_easy_setopt(_easy, CURLOPT_NOBODY, request._headOnly ? 1L : 0L);
    // Curl would otherwise take other schemes too, such as "file".
    curl_easy_setopt(_easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(_easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(_easy, CURLOPT_MAXREDIRS, kMostRedirects);
    // Keeps curl from using signals for its timeouts.
    curl_easy_setopt(_easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(_easy, CURLOPT_CONNECTTIMEOUT, kTimeoutSeconds);
    // Together with the next option this gives up after 30 seconds below one byte a second. There
    // is no limit on the total time, so a slow but steady download can finish.
    curl_easy_setopt(_easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(_easy, CURLOPT_LOW_SPEED_TIME, kTimeoutSeconds);
    curl_easy_setopt(_easy, CURLOPT_WRITEFUNCTION, &OnBody);
    curl_easy_setopt(_easy, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(_easy, CURLOPT_HEADERFUNCTION, &OnHeader);
    curl_easy_setopt(_easy, CURLOPT_HEADERDATA, this);
    curl_multi_add_handle(_multi, _easy);
  }
  // Curl holds `this` for its callbacks, so a copy would leave them pointing at the first object.
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;
  ~Transfer() {
    // The easy handle has to leave the multi handle before either is cleaned up.
    curl_multi_remove_handle(_multi, _easy);
    curl_easy_cleanup(_easy);
    curl_multi_cleanup(_multi);
  }

  // None while it runs; then the network error, which is empty after an answer.
  std::optional<std::string> Poll() {
    int count = 0;
    // Does what can be done at once and returns, without waiting for the network.
    if (const CURLMcode code = curl_multi_perform(_multi, &count); code != CURLM_OK) return curl_multi_strerror(code);
    long status = 0;
    curl_easy_getinfo(_easy, CURLINFO_RESPONSE_CODE, &status);
    _response.status = static_cast<int>(status);
    // Looked at before curl's own result, which would only report a failed write after a callback
    // refused data. The partial answer is thrown away.
    if (_bytes > kMostBytes) {
      _response = WebResponse{.status = 0};
      return "The answer is too large";
    }
    // The multi handle has a single transfer, so a message here can only be the end of that one.
    const CURLMsg* message = curl_multi_info_read(_multi, &count);
    if (!message) return std::nullopt;
    return message->data.result == CURLE_OK ? "" : curl_easy_strerror(message->data.result);
  }

 private:
  // A callback that takes less than it is given ends the transfer.
  static size_t OnBody(char* data, size_t, size_t size, void* transfer) {
    if (!static_cast<Transfer*>(transfer)->Admit(size)) return 0;
    static_cast<Transfer*>(transfer)->_response.body.append(data, size);
    return size;
  }

  static size_t OnHeader(char* data, size_t, size_t size, void* transfer) {
    if (!static_cast<Transfer*>(transfer)->Admit(size)) return 0;
    auto& headers = static_cast<Transfer*>(transfer)->_response.headers;
    const std::string_view line(data, size);
    // Each redirect begins with a status line of its own.
    if (line.starts_with("HTTP/")) {
      headers.clear();
    } else if (const size_t colon = line.find(':'); colon != line.npos) {
      // Splits at the first colon, so a value such as "10:30" stays whole. The blank line that
      // ends the headers has no colon and is skipped.
      headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
    }
    return size;
  }

  // Counts what arrives, and answers whether there is still room for it.
  bool Admit(size_t size) {
    // Headers and bodies are counted together, those of redirects too, as the count is never
    // reset.
    _bytes += size;
    return _bytes <= kMostBytes;
  }

  WebResponse& _response;
  size_t _bytes = 0;
  CURL* _easy = curl_easy_init();
  CURLM* _multi = curl_multi_init();
};

WebRequest::WebRequest(std::string url, bool headOnly) : _url(std::move(url)), _headOnly(headOnly) {}

WebRequest::~WebRequest() = default;

std::shared_ptr<WebRequest> WebRequest::Get(std::string url) { return Send(std::move(url), false); }

std::shared_ptr<WebRequest> WebRequest::Head(std::string url) { return Send(std::move(url), true); }

std::shared_ptr<WebRequest> WebRequest::Send(std::string url, bool headOnly) {
  std::shared_ptr<WebRequest> request(new WebRequest(std::move(url), headOnly));
  PollUntilDone([weak = std::weak_ptr(request)] {
    const auto pending = weak.lock();
    // Abort() may have finished the request since the last frame; it must not be polled again.
    if (pending && !pending->_done) pending->Poll();
    return !pending || pending->_done;
  });
  return request;
}

void WebRequest::Poll() {
  // Read anew in every frame, so a change also affects a transfer under way: Silent leaves it
  // standing, and Fail ends it.
  const LocalWeb::Condition condition = LocalWeb::ConditionOf(_url);
  if (condition == LocalWeb::Condition::Silent) return;
  if (condition == LocalWeb::Condition::Fail) return Finish("The transfer failed");
  if (const auto* server = BestMatch(Slot<LocalServers>().handlers, _url)) {
    const std::string rest = _url.substr(server->first.size());
    try {
      // The query is cut off before decoding, so an encoded "?" stays part of the name:
      // "a%3Fb.png?v=1" becomes "a?b.png".
      return Accept(server->second(Unescape(rest.substr(0, rest.find_first_of("?#")))));
    } catch (const std::exception& error) {
      // A handler that throws ends the request with a network error instead of leaving it to be
      // polled again.
      return Finish(fmt::format("The transfer failed: {}", error.what()));
    }
  }
  if (!_transfer) _transfer = std::make_unique<Transfer>(*this);
  // No outcome means the transfer is still running; an empty one is success.
  if (std::optional<std::string> outcome = _transfer->Poll()) Finish(*std::move(outcome));
}

void WebRequest::Accept(WebResponse response) {
  _response = std::move(response);
  // The length is taken before a HEAD request drops the body, and a length given by the handler is
  // kept.
  if (!ResponseHeader("Content-Length")) {
    _response.headers.emplace_back("Content-Length", std::to_string(_response.body.size()));
  }
  if (_headOnly) _response.body.clear();
  Finish();
}

void WebRequest::Finish(std::string networkError) {
  _networkError = std::move(networkError);
  // Destroys the curl handles, so this must not be called from inside one of the transfer's
  // callbacks.
  _transfer.reset();
  _done = true;
}

void WebRequest::Abort() {
  if (!_done) Finish("Request aborted");
}

float WebRequest::DownloadProgress() const {
  if (_done) return 1;
  const float total = ParseFloat(ResponseHeader("Content-Length").value_or("")).value_or(0);
  // With 256 of 1024 bytes this gives 0.25. Without a usable length it stays 0 until the request
  // is done.
  return total > 0 ? std::min(1.0f, static_cast<float>(DownloadedBytes()) / total) : 0;
}

std::string WebRequest::Error() const {
  return IsHttpError() ? fmt::format("HTTP {}", _response.status) : _networkError;
}

std::optional<std::string> WebRequest::ResponseHeader(std::string_view name) const {
  for (const auto& [header, value] : _response.headers) {
    // If a header is repeated, the first one is answered.
    if (EqualsIgnoreCase(header, name)) return value;
  }
  return std::nullopt;
}

void LocalWeb::Serve(std::string prefix, Handler handler) {
  Slot<LocalServers>().handlers.Set(prefix, std::move(handler));
}

void LocalWeb::ServeFolder(std::string prefix, std::filesystem::path folder) {
  Serve(std::move(prefix), [folder](const std::string& path) { return FileResponse(folder, path); });
}

WebResponse LocalWeb::FileResponse(const std::filesystem::path& folder, std::string_view path) {
  // Dropping the root keeps "/a.png" below the folder, as joining an absolute path would replace
  // the folder. Normalizing turns "a/../b.png" into "b.png", so a path that climbs out begins with
  // ".." and gets a 403.
  const std::filesystem::path relative = std::filesystem::path(path).relative_path().lexically_normal();
  if (Contains(path, '\0') || (!relative.empty() && *relative.begin() == "..")) return {.status = 403};
  std::error_code ignored;
  if (!std::filesystem::is_regular_file(folder / relative, ignored)) return {.status = 404};
  std::ifstream file(folder / relative, std::ios::binary);
  if (!file) return {.status = 403};
  std::ostringstream bytes;
  // For an empty file this sets the stream's fail bit, but the body still comes out empty, as it
  // should.
  bytes << file.rdbuf();
  return {.body = std::move(bytes).str()};
}

void LocalWeb::SetCondition(std::string prefix, Condition condition) {
  Slot<LocalServers>().conditions.Set(prefix, condition);
}

LocalWeb::Condition LocalWeb::ConditionOf(std::string_view url) {
  const auto* entry = BestMatch(Slot<LocalServers>().conditions, url);
  return entry ? entry->second : Condition::Ok;
}

}  // namespace engine
