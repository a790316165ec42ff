#pragma once
#include <functional>
#include <sstream>
#include <string>
#include <string_view>

namespace Shared
{

// `Log::Warning("assets", "no bundle for ", path)`: the area is the folder. Any thread. An error that a test did not
// announce fails it. Account ids, session ids, passwords and receipts never come here.
namespace Log
{

enum class Level
{
    Info,
    Warning,
    Error
};

void Write(Level level, std::string_view area, std::string text);

template <class... Parts>
void Write(Level level, std::string_view area, const Parts&... parts)
{
    std::ostringstream text;
    (text << ... << parts);
    Write(level, area, std::move(text).str());
}

template <class... Parts>
void Info(std::string_view area, const Parts&... parts)
{
    Write(Level::Info, area, parts...);
}

template <class... Parts>
void Warning(std::string_view area, const Parts&... parts)
{
    Write(Level::Warning, area, parts...);
}

template <class... Parts>
void Error(std::string_view area, const Parts&... parts)
{
    Write(Level::Error, area, parts...);
}

// Hears every line besides the standard error stream; returns the one before.
using Listener = std::function<void(Level, std::string_view area, std::string_view text)>;
Listener SetListener(Listener listener);
void SetLeast(Level level); // lines below it go to the listener only

} // namespace Log
} // namespace Shared
