#include "storage/FileUtil.hpp"

#include <cstdlib>
#include <filesystem>

namespace App
{

namespace files = std::filesystem;

namespace
{

// A folder of the user's as the desktop names it, or where it stands when the desktop names none.
std::string UserFolder(const char* variable, const char* inHome)
{
    const char* named = std::getenv(variable);
    if (named && *named == '/')
        return named;
    const char* home = std::getenv("HOME");
    return std::string(home ? home : "/tmp") + "/" + inHome;
}

// What stands in a folder can only be deleted while the folder may be written to.
void AllowWriting(const files::path& folder)
{
    std::error_code ignored;
    files::permissions(folder, files::perms::owner_all, files::perm_options::add, ignored);
    for (const files::directory_entry& entry : files::directory_iterator(folder, ignored))
        if (entry.is_directory(ignored) && !entry.is_symlink(ignored))
            AllowWriting(entry.path());
}

} // namespace

void FileUtil::Initialize(std::string streamingAssets)
{
    StreamingAssetsPath = std::move(streamingAssets);
    PersistentDataPath = UserFolder("XDG_DATA_HOME", ".local/share") + "/hovra";
    TemporaryCachePath = UserFolder("XDG_CACHE_HOME", ".cache") + "/hovra";
}

std::string FileUtil::GetSecurePath() { return PersistentDataPath; }
std::string FileUtil::GetConfigPath() { return GetSecurePath(); }
std::string FileUtil::GetDocumentsPath() { return UserDocumentsPath.empty() ? GetSecurePath() : UserDocumentsPath; }

bool FileUtil::Exists(const std::string& path)
{
    std::error_code ignored;
    return files::is_regular_file(path, ignored);
}

bool FileUtil::CreateDirectory(const std::string& path)
{
    std::error_code ignored;
    return !path.empty() && files::create_directories(path, ignored);
}

bool FileUtil::DeleteFile(const std::string& path)
{
    std::error_code error;
    if (path.empty() || files::is_directory(path, error))
        return false;
    files::remove(path, error);
    return !error;
}

bool FileUtil::DeleteDirectory(const std::string& path)
{
    std::error_code error;
    if (path.empty())
        return false;
    if (!files::is_directory(path, error))
        return !files::exists(path, error);
    AllowWriting(path);
    files::remove_all(path, error);
    return !error;
}

void FileUtil::CleanDirectory(const std::string& path)
{
    std::error_code ignored;
    for (const files::directory_entry& entry : files::directory_iterator(path, ignored))
        if (!entry.is_directory(ignored))
            DeleteFile(entry.path().string());
}

} // namespace App
