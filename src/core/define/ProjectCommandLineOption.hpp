#pragma once
#include "base/Enum.hpp"
#include "core/App.hpp"
#include "engine/Platform.hpp"

#include <map>
#include <string>

namespace App::EnvDefine
{

// Options that the program was started with, "/ProjAppExport value", for whatever builds and exports the game.
class ProjectCommandLineOption
{
public:
    enum class OptionType
    {
        ProjAppExport
    };

    static ProjectCommandLineOption Create(const std::vector<std::string>& arguments = Engine::CommandLine());

    std::string GetParam(OptionType type) const; // empty when it wasn't given
    bool IsMatchParam(OptionType type, const std::string& value) const { return GetParam(type) == value; }

    static void SetOverride(OptionType type, std::string value) { Overrides[type] = std::move(value); }
    static void ClearOverride() { Overrides.clear(); }

private:
    static inline std::map<OptionType, std::string> Overrides; // stand above every object's own
    std::map<OptionType, std::string> _params;
};

} // namespace App::EnvDefine

ENUM_MEMBERS(App::EnvDefine::ProjectCommandLineOption::OptionType, {"ProjAppExport", 0});
