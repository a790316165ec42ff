// What the device gives an app: places for files, small remembered values, facts, the screen, the browser, the state of
// the line.
#pragma once
#include "engine/Callback.hpp"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine
{

namespace Folders
{

// On Linux the two own folders stand below $XDG_DATA_HOME/hovra, the cache below $XDG_CACHE_HOME/hovra. A `root` puts
// all of them there instead: for tests, and for several players on one machine.
void Start(const std::string& root = {});

std::string Private(); // nobody else reads it
std::string Persistent();
std::string Cache(); // may vanish between two runs
std::string BuiltIn(); // what was built with the program; never written
int64_t FreeSpace(); // bytes that the app may still write

enum class Fault
{
    None,
    Full,
    ReadOnly
};
Fault FindFault(); // why nothing more can be kept in the private folder; tries it

} // namespace Folders

// Small values that outlive the app, each written at once.
namespace Preferences
{

std::string GetText(std::string_view key, std::string_view otherwise = {});
void SetText(std::string_view key, std::string_view value);
int64_t GetNumber(std::string_view key, int64_t otherwise = 0);
void SetNumber(std::string_view key, int64_t value);
void Delete(std::string_view key);

} // namespace Preferences

namespace AppFacts
{

std::string_view Version();
std::string_view Revision(); // "unknown" when the build doesn't know it
std::string_view Branch();
std::string DeviceModel();
std::string OperatingSystem();
std::string GraphicsDevice();

} // namespace AppFacts

// The app goes behind others and comes back.
namespace Background
{

inline Event<bool> OnChange; // true when it goes
void Set(bool isBehind);

} // namespace Background

void KeepScreenOn(bool isKept); // else the device turns it off when nobody touches it
bool IsScreenKeptOn();
void ReturnFreeMemory(); // what the app no longer uses goes back to the device

std::vector<std::string> CommandLine(); // what the program was started with, its own name first
bool OpenAddress(const std::string& address); // in the browser, if there is one; only http and https
inline std::function<bool(const std::string& address)> AddressOpener; // in the browser's place, for tests
bool IsNetworkReachable();
std::string ClipboardText();
void SetClipboardText(const std::string& text);

} // namespace Engine
