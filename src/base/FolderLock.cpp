#include "base/FolderLock.hpp"

#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <unistd.h>

namespace Shared
{

FolderLock::FolderLock(const std::string& folder)
{
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    _file = ::open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
}

FolderLock::~FolderLock()
{
    if (_file >= 0)
        ::close(_file);
}

// A folder that can't be written to has nothing to lose.
bool FolderLock::Take() { return _file < 0 || ::flock(_file, LOCK_EX | LOCK_NB) == 0; }

} // namespace Shared
