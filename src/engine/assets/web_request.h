#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What a server answered.
struct WebResponse {
  int status = 200;
  std::string body;
  std::vector<std::pair<std::string, std::string>> headers;
};

// One GET or HEAD request. It is sent when made, moves on at the start of later frames, and is cancelled when dropped.
//   auto request = WebRequest::Get(url);
//   co_await WaitUntil([request] { return request->IsDone(); });
class WebRequest {
 public:
  static std::shared_ptr<WebRequest> Get(std::string url);
  static std::shared_ptr<WebRequest> Head(std::string url);
  ~WebRequest();

  const std::string& Url() const { return _url; }
  bool IsDone() const { return _done; }
  float DownloadProgress() const;
  size_t DownloadedBytes() const { return _response.body.size(); }

  // No answer came, or the request was aborted.
  bool IsNetworkError() const { return !_networkError.empty(); }
  // The answer has a status of 400 or above.
  bool IsHttpError() const { return _response.status >= 400; }
  bool HasError() const { return IsNetworkError() || IsHttpError(); }
  // Empty without an error; "HTTP 404" for a status.
  std::string Error() const;

  const std::string& Body() const { return _response.body; }
  // Header names are matched in any letter case.
  std::optional<std::string> ResponseHeader(std::string_view name) const;

  void Abort();

 private:
  class Transfer;

  WebRequest(std::string url, bool headOnly);
  static std::shared_ptr<WebRequest> Send(std::string url, bool headOnly);
  void Poll();
  void Accept(WebResponse response);
  void Finish(std::string networkError = {});

  std::string _url;
  bool _headOnly;
  bool _done = false;
  std::string _networkError;
  WebResponse _response{.status = 0, .body = {}, .headers = {}};
  std::unique_ptr<Transfer> _transfer;
};

// Lets local providers answer addresses without a network. Of several matching prefixes the longest answers; any
// other "http" or "https" address goes to the network.
class LocalWeb {
 public:
  // Is given the address after the prefix, unescaped and without its query.
  using Handler = std::function<WebResponse(const std::string& path)>;

  enum class Condition { Ok, Fail, Silent };

  // The content folder is always served below this address.
  static constexpr std::string_view kContentUrl = "content://game";

  static void Serve(std::string prefix, Handler handler);
  static void ServeFolder(std::string prefix, std::filesystem::path folder);

  // The file at a path below a folder; 404 if there is none, 403 if the path leads out of the folder.
  static WebResponse FileResponse(const std::filesystem::path& folder, std::string_view path);

  // Makes requests below a prefix, bundle requests among them, fail in transfer or wait until it is Ok again.
  static void SetCondition(std::string prefix, Condition condition);
  static Condition ConditionOf(std::string_view url);
};

}  // namespace engine
