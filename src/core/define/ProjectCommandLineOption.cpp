/*
 * Parses "/Name value" pairs into a map and looks options up, first in the overrides that all
 * objects share and then in the object's own map.
 */
#include "core/define/ProjectCommandLineOption.hpp"

namespace App::EnvDefine
{

ProjectCommandLineOption ProjectCommandLineOption::Create(const std::vector<std::string>& arguments)
{
    ProjectCommandLineOption option;
    // The value is whatever argument comes next, or empty after the last one. When an option is
    // repeated, its last value stays.
    for (size_t i = 0; i < arguments.size(); ++i)
        for (const EnumMember& kind : ValuesOf<OptionType>())
            if (arguments[i] == "/" + std::string(kind.Name))
                option._params[OptionType(kind.Value)] = i + 1 < arguments.size() ? arguments[i + 1] : "";
    return option;
}

std::string ProjectCommandLineOption::GetParam(OptionType type) const
{
    for (const auto& params : {Overrides, _params})
        if (const auto found = params.find(type); found != params.end())
            return found->second;
    return "";
}

} // namespace App::EnvDefine
