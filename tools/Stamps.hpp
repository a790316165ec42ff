#pragma once
#include "base/SafeFile.hpp"

#include <map>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <string>

// What a tool has made in earlier runs, and of what, in a file beside it: only what would come out otherwise is made
// again. Another program makes everything again.
class Stamps
{
public:
    explicit Stamps(std::string path)
        : _path(std::move(path)),
          _program(Sum(Shared::ReadWholeFile("/proc/self/exe").value_or("")))
    {
        std::istringstream lines(Shared::ReadWholeFile(_path).value_or(""));
        for (std::string name, sum, notes;
            std::getline(lines, name, '\t') && std::getline(lines, sum, '\t') && std::getline(lines, notes);)
            _before[name] = {sum, notes};
    }

    // `source` is all that it is made of.
    bool IsMadeOf(const std::string& name, const std::string& source) const
    {
        const auto made = _before.find(name);
        return made != _before.end() && made->second.first == Sum(source + _program);
    }
    std::string NotesOn(const std::string& name) const // on one line
    {
        const auto made = _before.find(name);
        return made == _before.end() ? "" : made->second.second;
    }

    void Add(const std::string& name, const std::string& source, const std::string& notes = "") // from any thread
    {
        const std::lock_guard lock(_mutex);
        _now[name] = {Sum(source + _program), notes};
    }
    void Save() const
    {
        std::string text;
        for (const auto& [name, made] : _now)
            text += name + '\t' + made.first + '\t' + made.second + '\n';
        if (!Shared::WriteFileSafely(_path, text))
            throw std::runtime_error("can't write " + _path);
    }

private:
    using Made = std::map<std::string, std::pair<std::string, std::string>>; // sum and notes

    static std::string Sum(const std::string& text) { return std::to_string(std::hash<std::string>()(text)); }

    const std::string _path, _program;
    Made _before, _now;
    std::mutex _mutex;
};
