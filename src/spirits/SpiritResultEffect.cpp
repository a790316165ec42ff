/*
 * Plays the full-screen result of a spirit's growth, from its old state to its new one, and waits
 * for a tap. Show creates the effect from a template, runs Play to its end and destroys it, so a
 * caller just waits for Show. The user data must hold the new state by then, since Play reads it
 * from there.
 */
#include "spirits/SpiritResultEffect.hpp"

#include "audio/AudioManager.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritResultEffect)

void SpiritResultEffect::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_spiritTexture, _animation, _tapScreen));
    fields.BindOptional(NAMED(_oldMaxLvText, _newMaxLvText, _limitBreakIconList));
}

Routine SpiritResultEffect::Show(Ref<const Template> source, Ref<SpiritData> before, SeMap::BundleCue sound)
{
    const auto effect = Instantiate<SpiritResultEffect>(source);
    AudioManager::PlaySe(sound);
    co_yield effect->Play(before);
    effect->GetSceneObject()->Destroy();
}

Routine SpiritResultEffect::Play(Ref<SpiritData> before)
{
    const auto after = Shared::GetSpiritData(&Hub()->User(), before->UniqueIdx);
    const auto tellLevel = [](const SpiritData* spirit)
    { return "Lv." + std::to_string(GetCurrentMaxLevel(spirit, Master())); };
    SpriteManager::SetSpiritWhole(_spiritTexture, before->SpiritId, _loadInfo);
    UIUtil::SetText(_oldMaxLvText, tellLevel(before));
    UIUtil::SetText(_newMaxLvText, tellLevel(after));
    // Bound as optional, so a template may do without the icons.
    if (_limitBreakIconList)
    {
        _limitBreakIconList->Initialize({.Mode = LimitBreakSetting::Mode::Spirit, .Spirit = before});
        // Started without waiting, so the icons break while the entrance clip plays.
        Run(_limitBreakIconList->StartBreakAnimation(after));
    }
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
    UIUtil::PlaySafe(_animation, "Loop");
    // Shown after the entrance has ended, so an earlier tap can't cut it short; the loop runs
    // until the tap.
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
}

} // namespace App
