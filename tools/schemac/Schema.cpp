#include "Schema.hpp"

#include <algorithm>

std::string ToSnakeCase(const std::string& name)
{
    std::string snake;
    for (const char c : name)
    {
        if (std::isupper(uint8_t(c)) && !snake.empty())
            snake += '_';
        snake += char(std::tolower(uint8_t(c)));
    }
    return snake;
}

bool Field::HasMark(std::string_view mark) const { return std::find(Marks.begin(), Marks.end(), mark) != Marks.end(); }

std::string Declaration::Holder() const
{
    const size_t dot = Name.rfind('.');
    return dot == std::string::npos ? "" : Name.substr(0, dot);
}

std::string Declaration::LastName() const { return Name.substr(Name.rfind('.') + 1); }

const Field* Declaration::Find(const std::string& field) const
{
    const auto found = std::find_if(Fields.begin(), Fields.end(), [&](const Field& one) { return one.Name == field; });
    return found == Fields.end() ? nullptr : &*found;
}

Schema::Schema(const std::filesystem::path& root)
{
    Read(root);
    for (size_t i = 0; i < Types.size(); ++i)
        _byName.emplace(Types[i].Name, i);
    if (Faults.empty()) // else most of what follows says the same once more
        Check();
    std::sort(Faults.begin(), Faults.end());
}

const Declaration* Schema::Find(const std::string& name) const
{
    const auto found = _byName.find(name);
    return found == _byName.end() ? nullptr : &Types[found->second];
}

const std::map<std::string, std::string>& Schema::GetTargets(const Field& field) const
{
    return field.SharedTargets.empty() ? field.Targets : SharedTargets.at(field.SharedTargets).Targets;
}

int Schema::GetNextFreeKey() const
{
    int last = -2;
    for (const Command& command : Commands)
        last = std::max(last, command.Key);
    return last + 2;
}
