#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Three dots, which open the menu.
class DramaMeatballMenu final : public Component
{
public:
    Event<> OnOptionClick;
    void Show() {}
    void Hide() {}
};

} // namespace App
