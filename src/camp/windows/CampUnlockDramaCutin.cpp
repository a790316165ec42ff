/*
 * Plays the cut-in for an unlocked story: picture, title, marks, conditions and reward, then a
 * wait for a tap and the way out. Setup stores the setting and hides the root; StartIn does the
 * rest and ends after "Out". The first half runs under the skip screen, the second under the tap
 * screen.
 */
#include "camp/windows/CampUnlockDramaCutin.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(CampUnlockDramaCutin)

void CampUnlockDramaCutin::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _objRewardAbility, _marks, _conditionIcons, _title, _charaImage, _rewards, _anim,
        _skipScreen, _tapScreen));
}

void CampUnlockDramaCutin::Setup(Setting setting)
{
    UIUtil::SetDisplay(_root, false);
    _setting = std::move(setting);
}

void CampUnlockDramaCutin::ShowPicture()
{
    // A style goes before the character, whose id then counts as 0. After StyleId 7 with CharaId
    // 3, a setting of 7 with 4 compares as the same pair, 7 and 0, and loads nothing.
    const int64_t charaId = _setting.StyleId ? 0 : _setting.CharaId;
    if (_styleId == _setting.StyleId && _charaId == charaId)
        return;
    _styleId = _setting.StyleId;
    _charaId = charaId;
    // The earlier load is given up before _loadInfo serves the next one.
    _loadInfo.Cancel();
    if (_styleId)
        SpriteManager::SetStyleKneeUp(_charaImage, _styleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    else if (_charaId)
        SpriteManager::SetCharaKneeUp(_charaImage, _charaId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
}

Routine CampUnlockDramaCutin::StartIn()
{
    _skipScreen->Show();
    ShowPicture();
    // With an unchanged picture there may be no load to wait for.
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;

    UIUtil::SetDisplay(_root, true);
    UIUtil::SetText(_title, Text(_setting.TitleText));
    _marks.Show(_setting.WorldLayerId, _setting.CharaId, _setting.DramaSceneId);
    _conditionIcons.Clear();
    _conditionIcons.Show({.Parent = GetSceneObject(),
        .Difficulty = _setting.Difficulty,
        .WorldLayerId = _setting.WorldLayerId,
        .CharaId = _setting.CharaId,
        .DramaSceneId = _setting.DramaSceneId});
    ShowReward();
    AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_01);
    co_yield _skipScreen->WaitForClip(_anim, "Default");
    _conditionIcons.PlayNowOpen();
    co_yield _skipScreen->WaitForSeconds(0.3f);
    // A skip during the clip or the short pause has to reach the condition icons too, as they run
    // their own animation.
    if (_skipScreen->IsSkipped())
        _conditionIcons.SkipAnim();

    // The screens change over here, so skipping and going on are separate taps.
    _skipScreen->Hide();
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    co_yield Frame{};
    // Taken away before "Out" plays, not along with it.
    UIUtil::SetDisplay(_objRewardAbility, false);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
}

void CampUnlockDramaCutin::ShowReward()
{
    const DramaRewardType type = _setting.RewardType;
    const bool isAbility = type == DramaRewardType::Ability;
    const bool isBond = type == DramaRewardType::BondSmall || type == DramaRewardType::BondBig;
    const bool isShown[] = {isAbility, isBond, type == DramaRewardType::Cooking};
    // The order of isShown must match that of _rewards in the scene: ability, bond, cooking. The
    // shorter of the two sets the end, so further entries stay untouched.
    for (size_t i = 0; i < _rewards.size() && i < std::size(isShown); ++i)
        UIUtil::SetDisplay(_rewards[i], isShown[i]);
    UIUtil::SetDisplay(_objRewardAbility, isAbility);
    if (isAbility)
        AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_Ability_Chance);
}

} // namespace App
