/*
 * Shows one person's rise in level: the values that grew, the panel points gained and the style's
 * picture. SetUnitResult fills everything in and starts loading the picture; Play then waits for
 * it, reveals the panel, brings in the points and stays until a tap.
 */
#include "kit/levelup/CommonLevelUpCharacter.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/style/PlayerStyleStatusParam.hpp"
#include "data/rules/player/MstPlayerSystemTypeParamRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/player.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonLevelUpCharacter)

bool CommonLevelUpCharacter::SetUnitResult(const CommonLevelUpUnitData& unit)
{
    // Rarity and breaks are the same for both calls, so the difference between the two results
    // comes from the level alone.
    const auto paramAt = [&unit](int32_t level)
    {
        return CreatePlayerStyleStatusParam(
            unit.StyleId, level, unit.InitRarity, unit.RarityBreakCnt, unit.PartRarityBreakCnt);
    };
    ShowLevels(unit.BeforeLv, unit.AfterLv);
    ShowRisenValues(GetRisenValues(paramAt(unit.BeforeLv), paramAt(unit.AfterLv)));

    const auto table = Master().Get<MstPlayerSystemTypeParamRecord>();
    // The gain is the difference of two totals: 12 points at the old level and 15 at the new give
    // "+3".
    const int64_t gain = GetBasePanelPoint(table, unit.AfterLv) - GetBasePanelPoint(table, unit.BeforeLv);
    UIUtil::SetText(_textPpAdd, "+" + std::to_string(gain));
    // What remains to be spent at the new level, which isn't the same as the gain.
    UIUtil::SetText(_textPpCurrent, std::to_string(AbilityPanelUtil::GetRemainPoint(unit.StyleId, unit.AfterLv)));
    _panelPointIcon->InitializeByStyleId(GetSceneObject(), unit.StyleId);
    SpriteManager::SetStyleKneeUp(_imageChara, unit.StyleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    return gain > 0;
}

Routine CommonLevelUpCharacter::Play(CommonLevelUpUnitData unit, Callback<void()> onLeave)
{
    // Has to come before WaitForPicture, since it starts the load that is waited for there.
    const bool hasPoints = SetUnitResult(unit);
    UIUtil::SetDisplay(_simpleAnimationPp, false); // until the panel stands
    co_yield WaitForPicture();
    // Shown only now, so that the panel doesn't appear with an empty picture or that of the person
    // before.
    UIUtil::SetDisplay(this, true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_LevelUp_Character);
    AudioManager::PlayVoice(unit.StyleId, VoiceMap::BundleStyleCue::LevelUp);
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Default");
    UIUtil::Restart(_simpleAnimation, "Loop");
    // A rise in level that brings no points keeps this part hidden.
    UIUtil::SetDisplay(_simpleAnimationPp, hasPoints);
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimationPp, "Default");
    UIUtil::Restart(_simpleAnimationPp, "Appeal");
    co_yield WaitForTap();
    co_yield Leave(onLeave);
}

void CommonLevelUpCharacter::Bind(SceneFields& fields)
{
    // Binds the fields that the base class works with; without it the picture, levels and main
    // animation would stay unbound.
    LevelUpPanel::Bind(fields);
    fields.Bind(NAMED(_simpleAnimationPp, _textPpAdd, _textPpCurrent, _panelPointIcon));
}

} // namespace App
