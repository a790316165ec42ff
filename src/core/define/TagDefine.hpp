#pragma once
#include "core/App.hpp"

#include <string_view>

// What the objects of a dungeon are to each other.
namespace App::TagDefine
{

constexpr std::string_view NavMesh = "NavMesh"; // its meshes can be walked on
constexpr std::string_view Player = "Player", PlayerNormalAttack = "PlayerNormalAttack",
                           PlayerDashAttack = "PlayerDashAttack";

constexpr bool IsPlayer(std::string_view tag) { return tag == Player; }
constexpr bool IsPlayerNormalAttack(std::string_view tag) { return tag == PlayerNormalAttack; }
constexpr bool IsPlayerDashAttack(std::string_view tag) { return tag == PlayerDashAttack; }
constexpr bool IsPlayerRelated(std::string_view tag)
{
    return IsPlayer(tag) || IsPlayerNormalAttack(tag) || IsPlayerDashAttack(tag);
}

} // namespace App::TagDefine
