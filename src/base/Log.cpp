/*
 * Prints a line to the standard error stream if its level reaches Least, and hands it to the
 * current listener whatever its level.
 */
#include "base/Log.hpp"

#include <atomic>
#include <cstdio>
#include <mutex>
#include <utility>

namespace Shared::Log
{

namespace
{

std::mutex Lock;
Listener Current;
std::atomic<Level> Least = Level::Info;

} // namespace

void Write(Level level, std::string_view area, std::string text)
{
    static constexpr const char* Names[] = {"", "warning: ", "error: "};
    if (level >= Least)
        std::fprintf(stderr, "[%.*s] %s%s\n", int(area.size()), area.data(), Names[int(level)], text.c_str());

    // Copied under the lock but called outside it: std::mutex isn't recursive, so a listener that
    // logs would otherwise lock it twice.
    Listener listener;
    {
        const std::lock_guard guard(Lock);
        listener = Current;
    }
    if (listener)
        listener(level, area, text);
}

Listener SetListener(Listener listener)
{
    const std::lock_guard guard(Lock);
    return std::exchange(Current, std::move(listener));
}

void SetLeast(Level level) { Least = level; }

} // namespace Shared::Log
