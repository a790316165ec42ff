/*
 * Hands a text with pictures or a movie to another app through a plugin class of the phone.
 * ShareImages and ShareMovie check their files first and then meet in Share, whose single call
 * carries either kind.
 */
#include "sns/SnsSharer.hpp"

#include "base/Log.hpp"

#include <algorithm>
#include <array>
#include <filesystem>

namespace App::SnsSharer
{

namespace
{

constexpr size_t MostPictures = 4;

template <class... Args>
bool Ask(const char* operation, const Args&... arguments)
{
    try
    {
        return PhoneObject::Class(SharePlugin::ClassName).Call<bool>(operation, arguments...);
    }
    catch (const std::exception& error)
    {
        // An exception from the call ends here as a warning and false, so a caller can't tell a
        // failed call from an answer of no.
        Log::Warning("sns", operation, ": ", error.what());
        return false;
    }
}

bool Share(const std::string& message, const std::array<std::string, MostPictures>& pictures, const std::string& movie)
{
    return Ask("share", message, std::string(SharePlugin::MicroblogPackage), TwitterAndroidClassName, pictures[0],
        pictures[1], pictures[2], pictures[3], movie);
}

} // namespace

bool CheckInstall() { return CheckInstallDirect(SharePlugin::MicroblogPackage); }
bool CheckInstallDirect(const std::string& packageName)
{
    return packageName.empty() || Ask("checkInstall", packageName);
}

bool IsThere(const std::string& path)
{
    std::error_code error;
    return std::filesystem::is_regular_file(path, error);
}

bool ShareImages(const std::string& message, const std::vector<std::string>& paths)
{
    if (!std::ranges::all_of(paths, &IsThere))
        return false;
    // Unused slots stay empty: two paths fill the first two of four. An empty list passes the
    // check above and shares the text alone; a fifth path must exist, yet is dropped.
    std::array<std::string, MostPictures> pictures;
    std::copy_n(paths.begin(), std::min(paths.size(), MostPictures), pictures.begin());
    return Share(message, pictures, {});
}

bool ShareMovie(const std::string& message, const std::string& path)
{
    return IsThere(path) && Share(message, {}, path);
}

} // namespace App::SnsSharer
