#pragma once
#include <cstdint>

// What can be tapped around the field.
namespace App
{

enum class TopMenuIcon : int32_t
{
    Open
};

enum class SubMenuIcon : int32_t
{
    PartyEdit,
    Varnel,
    HomeReturn
};

enum class ActionIcon : int32_t
{
    Attack,
    Dash,
    Auto,
    Cover,
    DashToggle
};

enum class AutoMoveType : int32_t // where whoever walks by itself is going
{
    Exit,
    Search
};

} // namespace App
