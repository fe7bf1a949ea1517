#pragma once
#include <string>

namespace engine {

// An empty data folder for a test or a driven run, with shared settings of its own. Deleted at the end.
class TemporaryData {
public:
    TemporaryData() : TemporaryData(std::string()) {}
    explicit TemporaryData(std::string folder);  // takes over one that an earlier process has made
    ~TemporaryData();
    TemporaryData(const TemporaryData&) = delete;
    const std::string& Folder() const { return folder_; }

private:
    std::string before_, folder_;
};

}  // namespace engine
