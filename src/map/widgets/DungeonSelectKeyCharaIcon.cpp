/*
 * Shows a character's face and name, and darkens both while the place is shut.
 */
#include "map/widgets/DungeonSelectKeyCharaIcon.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSelectKeyCharaIcon)

void DungeonSelectKeyCharaIcon::Initialize(int64_t charaId)
{
    Request(charaId);
    const auto chara = Master().Get<MstCharaRecord>().Get(charaId);
    // An unknown id clears the name, so that the former one doesn't stay.
    _charaNameText->Text = chara ? GetDisplayName(chara) : "";
}

void DungeonSelectKeyCharaIcon::SetOpenDisp(bool open)
{
    // Only the colour drops, to 0.4; alpha stays 1, so a shut place is dark but not see-through.
    const float light = open ? 1 : DisableColorCoefficient;
    _canvasGroupColor->color = {light, light, light, 1};
}

void DungeonSelectKeyCharaIcon::Load(int64_t charaId)
{
    // The earlier request is dropped even if the new id is then turned down.
    _loadInfo.Cancel();
    if (!_loadInfo.IsAllowRequest(charaId))
        return;
    UIUtil::SetDisplay(_charaImage, false);
    SpriteManager::SetCharaFace(_charaImage, charaId, _loadInfo);
}

} // namespace App
