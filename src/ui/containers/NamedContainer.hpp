#pragma once
#include "core/App.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/SceneFields.hpp"

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace App
{

// A palette, a sheet of signs: entries that are authored once and asked for by name or by place. Stands in a scene or
// in a template that scenes use. Of two entries with one name the first counts.
template <class T>
class NamedContainer : public Component
{
public:
    struct Set
    {
        std::string Name;
        T Value{};

        void Bind(SceneFields& fields) { fields.Bind(NAMED(Name, Value)); }
    };

    const std::vector<Set>& Sets() const { return _sets; }

    // What a missing entry gives: white, an empty gradient, no picture.
    T Get(std::string_view name) const
    {
        T value{};
        TryGet(name, value);
        return value;
    }
    T Get(int index) const { return index >= 0 && index < int(_sets.size()) ? _sets[size_t(index)].Value : T{}; }
    bool TryGet(std::string_view name, T& value) const
    {
        const auto found =
            std::find_if(_sets.begin(), _sets.end(), [name](const Set& set) { return set.Name == name; });
        value = found == _sets.end() ? T{} : found->Value;
        return found != _sets.end();
    }

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_sets)); }

private:
    std::vector<Set> _sets;
};

} // namespace App
