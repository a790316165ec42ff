// How labels show the value of an ability: "+5", with a sign of its own for per cent.
#pragma once
#include "core/App.hpp"
#include "engine/ui/Label.hpp"

#include <string>

namespace App
{

struct AbilityValue
{
    std::string Number;
    bool IsPercent = false;

    explicit AbilityValue(std::string text);
    void ShowOn(Label* label, SceneObject* percent) const;
};

} // namespace App
