#pragma once
#include "core/App.hpp"
#include "engine/Template.hpp"

namespace App
{

// The models of one weapon; each may be none.
struct WeaponAssetData
{
    Ref<const Template> Right, Left;

    // What stands alone where a weapon is shown, and what stands beside it.
    const Ref<const Template>& GetMain() const { return Right ? Right : Left; }
    Ref<const Template> GetSub() const { return Right ? Left : nullptr; }
};

} // namespace App
