#pragma once
#include "data/queries/lists/SortParam.hpp"

namespace App
{

// Lists that share a key are sorted alike, whichever of them the player has arranged last.
inline Ref<SortParam> LoadSort(const Text& key)
{
    return MakeRef<SortParam>(SortParam::Load(key, SortParam::Type::Rarity));
}

} // namespace App
