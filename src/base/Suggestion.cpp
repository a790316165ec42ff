#include "base/Suggestion.hpp"

#include <algorithm>
#include <cctype>
#include <numeric>
#include <utility>
#include <vector>

namespace Shared
{

namespace
{

char Lower(char c) { return char(std::tolower(uint8_t(c))); }

// How many letters have to be changed, added or left out. Capitals don't count.
size_t DistanceOf(std::string_view a, std::string_view b)
{
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (size_t i = 0; i < a.size(); ++i)
    {
        size_t before = std::exchange(row[0], i + 1);
        for (size_t j = 0; j < b.size(); ++j)
        {
            const size_t changed = before + (Lower(a[i]) != Lower(b[j]));
            before = row[j + 1];
            row[j + 1] = std::min({changed, before + 1, row[j] + 1});
        }
    }
    return row.back();
}

} // namespace

Suggestion::Suggestion(std::string_view wrong) : _wrong(wrong), _distance(wrong.size() / 3 + 2) {}

void Suggestion::Consider(std::string_view name)
{
    if (_wrong.empty() || name.empty())
        return;
    const bool isLonger = name.size() > _wrong.size() && name.starts_with(_wrong); // "Slip" of "Slip, dusk"
    const size_t distance = isLonger ? 1 : DistanceOf(_wrong, name);
    if (distance >= _distance || distance >= _wrong.size())
        return;
    _distance = distance;
    _best = name;
}

std::string Suggestion::Text() const { return _best.empty() ? "" : " (did you mean " + _best + "?)"; }

} // namespace Shared
