/*
 * Shows the number of the town in which a character is a key person, hiding itself without such a
 * town and only the label when the town has no number.
 */
#include "kit/coast/WorldMapKeyCharaIcon.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapKeyCharaIcon)

void WorldMapKeyCharaIcon::Initialize(const MstCharaRecord* chara)
{
    const auto town = GetKeyCharacterWorldLayer(chara, Master());
    UIUtil::SetDisplay(this, town != nullptr);
    if (!town)
        return;
    UIUtil::SetDisplay(_worldLayerNumText, !town->NumberingName.empty());
    UIUtil::SetText(_worldLayerNumText, town->NumberingName);
}

} // namespace App
