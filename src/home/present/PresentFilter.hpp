#pragma once
#include "core/App.hpp"
#include "records/protocol/present.hpp"

#include <string>

namespace App::PresentFilter
{

enum class Kind // as the device remembers it
{
    All,
    Gem,
    Weapon,
    Spirit,
    Accessory,
    Gold,
    UpgradeMaterial,
    Misc,
    Max
};

std::string GetText(Kind kind);
bool IsMatch(const PresentInfo* present, Kind kind); // one without an item never is

// What is shown, by age.
List<Ref<PresentInfo>> Arrange(const List<Ref<PresentInfo>>& presents, Kind kind, bool isNewestFirst);

} // namespace App::PresentFilter
