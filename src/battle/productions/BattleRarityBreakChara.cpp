/*
 * Puts the picture of one style into all the images of a scene, if the fight's setting names such
 * a style. Otherwise nothing is touched.
 */
#include "battle/productions/BattleRarityBreakChara.hpp"

#include "battle/flow/BattleManager.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleRarityBreakChara)

void BattleRarityBreakChara::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_imageCharas));
    fields.BindOptional(NAMED(_rootChara));
}

void BattleRarityBreakChara::WhenStarted()
{
    if (const auto& about = BattleManager::Instance()->Setting()->BattleRarityBreakSetting)
        Run(Show(about->StyleId));
}

Routine BattleRarityBreakChara::Show(int64_t styleId)
{
    if (_rootChara)
    {
        // The offsets have to be loaded before the table is read. Only the height is replaced; X
        // and Z stay as the scene has them.
        co_yield _offsets.Load();
        const Vector3 place = _rootChara->GetTransform()->LocalPosition();
        _rootChara->GetTransform()->SetLocalPosition(
            {place.X, _offsets.GetTable().GetByStyleId(styleId).Pos.Y, place.Z});
    }
    // Hidden while the picture loads, so that no old one is seen.
    for (const auto& image : _imageCharas)
        UIUtil::SetDisplay(image, false);
    // Only the first image loads the picture and the others take it over, so the list must not be
    // empty.
    SpriteManager::SetStyleKneeUp(_imageCharas.front(), styleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    for (const auto& image : _imageCharas)
    {
        image->SetPicture(_imageCharas.front()->GetPicture());
        UIUtil::SetDisplay(image, true);
    }
}

} // namespace App
