#include "base/SafeFile.hpp"

#include "base/Log.hpp"

#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>
#include <vector>

namespace Shared
{

namespace
{

class File
{
public:
    File(const std::string& path, int flags, int mode = 0) : _id(::open(path.c_str(), flags | O_CLOEXEC, mode)) {}
    File(const File&) = delete;
    ~File()
    {
        if (_id >= 0)
            ::close(_id);
    }

    int Id() const { return _id; }
    bool Write(std::string_view bytes)
    {
        while (!bytes.empty())
        {
            const ssize_t written = ::write(_id, bytes.data(), bytes.size());
            if (written < 0 && errno == EINTR)
                continue;
            if (written <= 0)
                return false;
            bytes.remove_prefix(size_t(written));
        }
        return true;
    }
    bool Close() { return ::close(std::exchange(_id, -1)) == 0; }

private:
    int _id;
};

std::string FolderOf(const std::string& path)
{
    const std::string folder = std::filesystem::path(path).parent_path().string();
    return folder.empty() ? "." : folder;
}

// 0 or the system's error number. What others may not read lies in folders that they can't look into, either.
int MakeFolder(const std::string& folder, int fileMode)
{
    const auto make = [&folder, mode = mode_t(fileMode | ((fileMode & 0444) >> 2))]
    { return ::mkdir(folder.c_str(), mode) == 0 || errno == EEXIST ? 0 : errno; };
    const std::string parent = FolderOf(folder);
    if (const int fault = make(); fault != ENOENT || parent == folder)
        return fault;
    const int fault = MakeFolder(parent, fileMode);
    return fault ? fault : make();
}

constexpr const char* Unfinished = ".new"; // and who writes it, until it takes its target's place

} // namespace

bool WriteFileSafely(const std::string& path, std::string_view bytes, int mode)
{
    static std::atomic<unsigned> count = 0; // two threads may write one file: each beside it under a name of its own
    const std::string beside = path + Unfinished + std::to_string(::getpid()) + "-" + std::to_string(++count);
    const int folderError = MakeFolder(FolderOf(path), mode);

    File file(beside, O_WRONLY | O_CREAT | O_TRUNC, mode);
    const bool isWritten = file.Id() >= 0 && file.Write(bytes) && ::fsync(file.Id()) == 0 && file.Close()
        && ::rename(beside.c_str(), path.c_str()) == 0;
    if (!isWritten)
    {
        const int cause = folderError ? folderError : errno; // a full device has no room for a folder, either
        Log::Warning("base", "can't write ", path, ": ", std::strerror(cause));
        ::unlink(beside.c_str());
        errno = cause;
        return false;
    }
    const File folder(FolderOf(path), O_RDONLY | O_DIRECTORY); // the new name itself must last too
    if (folder.Id() >= 0)
        ::fsync(folder.Id());
    return true;
}

void ClearUnfinishedFiles(const std::string& folder)
{
    namespace files = std::filesystem;
    std::error_code error;
    std::vector<std::string> left;
    files::recursive_directory_iterator entry(folder, files::directory_options::skip_permission_denied, error);
    for (; !error && entry != files::recursive_directory_iterator(); entry.increment(error))
    {
        const std::string path = entry->path().string();
        const size_t mark = path.rfind(Unfinished);
        if (mark == path.npos)
            continue;
        char* end = nullptr;
        const long writer = std::strtol(path.c_str() + mark + std::strlen(Unfinished), &end, 10);
        if (writer > 0 && *end == '-' && ::kill(pid_t(writer), 0) != 0 && errno == ESRCH)
            left.push_back(path);
    }
    for (const std::string& path : left)
        ::unlink(path.c_str());
}

std::optional<std::string> ReadWholeFile(const std::string& path)
{
    const File file(path, O_RDONLY);
    struct stat state{};
    if (file.Id() < 0 || ::fstat(file.Id(), &state) != 0 || !S_ISREG(state.st_mode))
        return std::nullopt;
    std::string bytes(size_t(state.st_size), '\0');
    size_t at = 0;
    while (at < bytes.size())
    {
        const ssize_t got = ::read(file.Id(), bytes.data() + at, bytes.size() - at);
        if (got < 0 && errno == EINTR)
            continue;
        if (got < 0)
            return std::nullopt;
        if (got == 0)
            break;
        at += size_t(got);
    }
    bytes.resize(at);
    return bytes;
}

bool IsInnerPath(std::string_view path)
{
    if (path.empty() || path.find('\\') != path.npos || path.find('\0') != path.npos)
        return false;
    while (true)
    {
        const size_t slash = path.find('/');
        const std::string_view part = path.substr(0, slash);
        if (part.empty() || part == "." || part == "..")
            return false;
        if (slash == path.npos)
            return true;
        path.remove_prefix(slash + 1);
    }
}

void PutAside(const std::string& path) { ::rename(path.c_str(), (path + ".damaged").c_str()); }

} // namespace Shared
