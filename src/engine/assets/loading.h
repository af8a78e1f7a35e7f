#pragma once

#include "engine/assets/asset.h"
#include "engine/assets/web_request.h"

// What the files of this folder share.
namespace engine {

// Calls `poll` in the services step of each later frame until it answers true.
void PollUntilDone(std::function<bool()> poll);

// The asset in the content file `path`, or in the folder of that name for a table. `path` has no ending.
Asset LoadContentFile(std::string_view name, const std::string& path, AssetType type);

// Answers a request for the address of a bundle with its size.
WebResponse DescribeBundle(const std::string& name);

}  // namespace engine
