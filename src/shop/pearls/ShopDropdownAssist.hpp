#pragma once
#include "base/Format.hpp"

#include <algorithm>
#include <string>
#include <vector>

namespace App
{

// The values that the options of a dropdown stand for. What isn't there reads as nothing, and its place as the first.
template <class T>
class ShopDropdownAssist
{
public:
    void Initialize(std::vector<T> rawValues) { _raws = std::move(rawValues); }

    std::vector<std::string> GetOptionDataList() const
    {
        std::vector<std::string> names;
        for (size_t i = 0; i < _raws.size(); ++i)
            names.push_back(GetName(int(i)));
        return names;
    }
    T GetRaw(int index) const { return IsThere(index) ? _raws[size_t(index)] : T(); }
    std::string GetName(int index) const { return IsThere(index) ? Shared::Format("{0}", {_raws[size_t(index)]}) : ""; }
    int GetIndex(const T& raw) const
    {
        const auto found = std::ranges::find(_raws, raw);
        return found == _raws.end() ? 0 : int(found - _raws.begin());
    }

private:
    bool IsThere(int index) const { return index >= 0 && size_t(index) < _raws.size(); }

    std::vector<T> _raws;
};

} // namespace App
