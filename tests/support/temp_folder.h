/*
 * Gives a test its own folder on disk, made on construction, filled through Write and deleted with
 * its contents on destruction.
 */
#pragma once

namespace testing_support {

// A new empty folder that is removed with this object.
class TempFolder {
 public:
  // mkdtemp replaces the six X characters inside _path itself, so afterwards _path holds the real
  // name.
  TempFolder() : _path((std::filesystem::temp_directory_path() / "curavale-XXXXXX").string()) {
    if (!mkdtemp(_path.data())) throw std::runtime_error("No temporary folder can be made");
  }
  // A copy would delete the same folder a second time, while the other object still uses it.
  TempFolder(const TempFolder&) = delete;
  TempFolder& operator=(const TempFolder&) = delete;
  ~TempFolder() {
    // Taking an error code keeps a failed removal from throwing out of the destructor.
    std::error_code ignored;
    std::filesystem::remove_all(_path, ignored);
  }

  const std::string& Path() const { return _path; }
  void Write(const std::string& file, std::string_view text) const {
    const std::filesystem::path full = std::filesystem::path(_path) / file;
    std::filesystem::create_directories(full.parent_path());
    std::ofstream(full, std::ios::binary) << text;
  }

 private:
  std::string _path;
};

}  // namespace testing_support
