/*
 * Wraps std::filesystem in calls that report failure as false or pass over it. Deleting a folder
 * first restores the owner's rights throughout its tree, then removes it.
 */
#include "storage/FileUtil.hpp"

#include "engine/Platform.hpp"

#include <filesystem>

namespace App
{

namespace files = std::filesystem;

namespace
{

// What stands in a folder can only be deleted while the folder may be written to.
void AllowWriting(const files::path& folder)
{
    std::error_code ignored;
    // Comes before the listing, since a folder without read rights can't be listed. Links are not
    // followed, which keeps the change inside the tree.
    files::permissions(folder, files::perms::owner_all, files::perm_options::add, ignored);
    for (const files::directory_entry& entry : files::directory_iterator(folder, ignored))
        if (entry.is_directory(ignored) && !entry.is_symlink(ignored))
            AllowWriting(entry.path());
}

} // namespace

std::string FileUtil::GetConfigPath() { return Engine::Folders::Private(); }
std::string FileUtil::GetDocumentsPath() { return Engine::Folders::Private(); }

bool FileUtil::Exists(const std::string& path)
{
    std::error_code ignored;
    return files::is_regular_file(path, ignored);
}

bool FileUtil::IsNewer(const std::string& path, const std::string& than)
{
    // Two codes, because a successful second call would clear the first one's error.
    std::error_code isMissing, isOtherMissing;
    const auto time = files::last_write_time(path, isMissing), other = files::last_write_time(than, isOtherMissing);
    return !isMissing && !isOtherMissing && time > other;
}

bool FileUtil::CreateDirectory(const std::string& path)
{
    std::error_code ignored;
    return !path.empty() && files::create_directories(path, ignored);
}

bool FileUtil::DeleteFile(const std::string& path)
{
    std::error_code error;
    // Folders are refused, as remove would delete an empty one.
    if (path.empty() || files::is_directory(path, error))
        return false;
    // A missing file sets no error, so it counts as deleted.
    files::remove(path, error);
    return !error;
}

bool FileUtil::DeleteDirectory(const std::string& path)
{
    std::error_code error;
    if (path.empty())
        return false;
    // Nothing there gives true; a file in its place gives false and stays.
    if (!files::is_directory(path, error))
        return !files::exists(path, error);
    AllowWriting(path);
    files::remove_all(path, error);
    return !error;
}

void FileUtil::CleanDirectory(const std::string& path)
{
    std::error_code ignored;
    // Subfolders and their contents stay, and failed deletions are passed over.
    for (const files::directory_entry& entry : files::directory_iterator(path, ignored))
        if (!entry.is_directory(ignored))
            DeleteFile(entry.path().string());
}

} // namespace App
