/*
 * Shows the face of a character or a style, with a lock if the player lacks them and a mark if
 * they are a key character of the story's world layer. Both public methods set the icon and find
 * out ownership, then leave the two marks to Show.
 */
#include "book/replay/ScenarioPortrait.hpp"

#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "records/master/chara.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ScenarioPortrait)

bool ScenarioPortrait::ShowChara(int64_t charaId, const MstDramaSceneRecord* scene)
{
    GetSceneObject()->SetActive(charaId > 0);
    // Nobody counts as owned, so a story without a person doesn't give its row a caution about a
    // missing one.
    if (charaId <= 0)
        return true;
    _characterIcon->InitializeByCharaId({}, charaId);
    return Show(GetCharaData(&Hub()->User(), charaId) != nullptr, charaId, scene);
}

bool ScenarioPortrait::ShowStyle(int64_t styleId, const MstDramaSceneRecord* scene)
{
    GetSceneObject()->SetActive(styleId > 0);
    if (styleId <= 0)
        return true;
    _characterIcon->InitializeByStyleId({}, styleId);
    const auto chara = GetChara(Master(), styleId);
    // Ownership is asked of the style itself, but the key character mark goes by the character who
    // wears it.
    return Show(GetStyleData(&Hub()->User(), styleId) != nullptr, FieldOf(chara, &MstCharaRecord::Id), scene);
}

bool ScenarioPortrait::Show(bool isOwned, int64_t charaId, const MstDramaSceneRecord* scene)
{
    const auto& master = Master();
    const int64_t layerId = App::GetWorldLayerId(scene, master);
    UIUtil::SetDisplay(_lockIcon, !isOwned);
    UIUtil::SetDisplay(_keyCharaIcon, layerId > 0 && IsWorldLayerKeyCharacter(master, layerId, charaId));
    return isOwned;
}

} // namespace App
