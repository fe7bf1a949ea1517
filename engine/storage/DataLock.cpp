#include "engine/storage/DataLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

#include "engine/storage/Files.h"

namespace engine {

DataLock::DataLock() {
    Files::MakeFolder(Files::DataFolder());
    folder_ = open(Files::DataFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    isRefused_ = folder_ >= 0 && flock(folder_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

DataLock::~DataLock() {
    if (folder_ >= 0) close(folder_);
}

}  // namespace engine
