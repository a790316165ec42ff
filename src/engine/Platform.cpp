#include "engine/Platform.hpp"

#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "engine/draw/Window.hpp"

#include <cerrno>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <GLES3/gl3.h>
#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>
#include <SDL.h>
#include <sys/utsname.h>

namespace Engine
{

namespace
{

std::string PrivateFolder, PersistentFolder, CacheFolder;

std::string FromEnvironment(const char* name, const char* belowHome)
{
    const char* value = std::getenv(name);
    if (value && *value)
        return value;
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + belowHome;
}

using Values = Shared::Map<Shared::Text, Shared::Text>;

std::string PreferencesFile() { return Folders::Private() + "/preferences.json"; }

Values ReadPreferences()
{
    Values values;
    if (const auto json = Shared::ReadWholeFile(PreferencesFile()); json && !Shared::FromJson(*json, values))
        Shared::PutAside(PreferencesFile());
    return values;
}

void WritePreferences(const Values& values)
{
    if (!Shared::WriteFileSafely(PreferencesFile(), Shared::ToJson(values), 0600))
        Shared::Log::Warning("engine", "the preferences could not be written"); // the device is full
}

} // namespace

void Folders::Start(const std::string& root)
{
    const std::string data = root.empty() ? FromEnvironment("XDG_DATA_HOME", "/.local/share") + "/hovra" : root;
    PrivateFolder = data + "/private";
    PersistentFolder = data + "/persistent";
    CacheFolder = root.empty() ? FromEnvironment("XDG_CACHE_HOME", "/.cache") + "/hovra" : root + "/cache";
    std::error_code error;
    for (const std::string& folder : {PrivateFolder, PersistentFolder, CacheFolder})
    {
        std::filesystem::create_directories(folder, error);
        Shared::ClearUnfinishedFiles(folder);
    }
    std::filesystem::permissions(PrivateFolder, std::filesystem::perms::owner_all, error);
}

std::string Folders::Private() { return PrivateFolder; }
std::string Folders::Persistent() { return PersistentFolder; }
std::string Folders::Cache() { return CacheFolder; }

std::string Folders::BuiltIn()
{
    static const std::string folder = []
    {
        std::error_code error;
        const auto program = std::filesystem::read_symlink("/proc/self/exe", error);
        return (program.parent_path().parent_path() / "data").string();
    }();
    return folder;
}

int64_t Folders::FreeSpace()
{
    std::error_code error;
    const auto space = std::filesystem::space(PersistentFolder, error);
    return error ? 0 : int64_t(space.available);
}

Folders::Fault Folders::FindFault()
{
    constexpr size_t Enough = 64 * 1024; // for the small files that matter
    const std::string path = PrivateFolder + "/room";
    if (Shared::WriteFileSafely(path, std::string(Enough, ' '), 0600))
    {
        std::error_code ignored;
        std::filesystem::remove(path, ignored);
        return Fault::None;
    }
    return errno == ENOSPC || errno == EDQUOT ? Fault::Full : Fault::ReadOnly;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise)
{
    const Values values = ReadPreferences();
    const auto found = values.find(Shared::Text(std::string(key)));
    return found == values.end() ? std::string(otherwise) : std::string(found->second);
}

void Preferences::SetText(std::string_view key, std::string_view value)
{
    Values values = ReadPreferences();
    values[Shared::Text(std::string(key))] = std::string(value);
    WritePreferences(values);
}

int64_t Preferences::GetNumber(std::string_view key, int64_t otherwise)
{
    const std::string text = GetText(key);
    int64_t number = 0;
    return std::from_chars(text.data(), text.data() + text.size(), number).ec == std::errc() ? number : otherwise;
}

void Preferences::SetNumber(std::string_view key, int64_t value) { SetText(key, std::to_string(value)); }

void Preferences::Delete(std::string_view key)
{
    Values values = ReadPreferences();
    if (values.erase(Shared::Text(std::string(key))))
        WritePreferences(values);
}

std::string_view AppFacts::Version() { return HOVRA_VERSION; }
std::string_view AppFacts::Revision() { return HOVRA_REVISION; }
std::string_view AppFacts::Branch() { return HOVRA_BRANCH; }

std::string AppFacts::DeviceModel()
{
    const auto name = Shared::ReadWholeFile("/sys/devices/virtual/dmi/id/product_name");
    return name && !name->empty() ? name->substr(0, name->find('\n')) : "PC";
}

std::string AppFacts::OperatingSystem()
{
    utsname system{};
    return uname(&system) == 0 ? std::string(system.sysname) + " " + system.release : "Linux";
}

std::string AppFacts::GraphicsDevice()
{
    const auto* name = Window::IsOpen() ? reinterpret_cast<const char*>(glGetString(GL_RENDERER)) : nullptr;
    return name ? name : "none";
}

void Background::Set(bool isBehind)
{
    static bool isPresent = false;
    if (std::exchange(isPresent, isBehind) != isBehind)
        OnChange(isBehind);
}

namespace
{

bool IsScreenKept = false;

} // namespace

bool IsScreenKeptOn() { return IsScreenKept; }

void KeepScreenOn(bool isKept)
{
    IsScreenKept = isKept;
    isKept ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void ReturnFreeMemory() { malloc_trim(0); }

std::vector<std::string> CommandLine()
{
    std::vector<std::string> words;
    std::ifstream file("/proc/self/cmdline");
    for (std::string word; std::getline(file, word, '\0');)
        words.push_back(word);
    return words;
}

bool OpenAddress(const std::string& address)
{
    if (!address.starts_with("https://") && !address.starts_with("http://"))
    {
        Shared::Log::Warning("engine", "no address for a browser");
        return false;
    }
    if (AddressOpener)
        return AddressOpener(address);
    if (SDL_OpenURL(address.c_str()) == 0)
        return true;
    Shared::Log::Warning("engine", "no browser: ", SDL_GetError());
    return false;
}

bool IsNetworkReachable()
{
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0)
        return false;
    bool isUp = false;
    for (const ifaddrs* one = all; one; one = one->ifa_next)
        isUp |= one->ifa_addr && (one->ifa_flags & IFF_UP); // the loopback too: the local server is there
    freeifaddrs(all);
    return isUp;
}

std::string ClipboardText()
{
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void SetClipboardText(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

} // namespace Engine
