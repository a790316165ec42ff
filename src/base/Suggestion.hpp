#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace Shared
{

// Finds what was probably meant by a name that nothing has, for messages:
//   Fail("no component is called " + name + SuggestFrom(ComponentClass::All(), name, &ComponentClass::Name));
class Suggestion
{
public:
    explicit Suggestion(std::string_view wrong);

    void Consider(std::string_view name);
    std::string Text() const; // " (did you mean WeaponUpgrade?)"; empty when nothing is near

private:
    std::string_view _wrong;
    std::string _best;
    size_t _distance; // of the best one; only what is nearer counts
};

template <class Names, class Projection = std::identity>
std::string SuggestFrom(const Names& names, std::string_view wrong, Projection nameOf = {})
{
    Suggestion suggestion(wrong);
    for (const auto& one : names)
        suggestion.Consider(std::invoke(nameOf, one));
    return suggestion.Text();
}

} // namespace Shared
