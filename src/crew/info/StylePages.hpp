#pragma once
#include "crew/info/CharacterInformation.hpp"

namespace App
{

// Somebody in that coat, without any gear: a list's row, of which the player may have neither coat nor wearer.
CharacterInformation::ChangeSetting MakeStylePage(const Ref<PlayerStyleData>& style, CharacterInformation::Mode mode);

// The same, to be turned over to all that a list shows, in its order.
CharacterInformation::Setting MakeStylePages(
    const Ref<PlayerStyleData>& style, const List<Ref<PlayerStyleData>>& list, CharacterInformation::Mode mode);

} // namespace App
