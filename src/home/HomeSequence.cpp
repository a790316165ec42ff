#include "home/HomeSequence.hpp"

#include "audio/AudioManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "records/master/home.hpp"

namespace App
{

HOVRA_COMPONENT(HomeSequence)

// ---- for all screens

bool HomeSequence::CheckRelogin()
{
    return AppTimeUtil::CheckReloginDialog({Always, [] { ForceOpenUpgradeMenu = false; }});
}

Routine HomeSequence::CheckReloginAndWait()
{
    while (CheckRelogin())
        for (;;)
            co_yield Frame();
}

void HomeSequence::PlayHomeBgm()
{
    if (!AudioManager::IsSamePlayBgm(BgmMap::GetId(BgmMap::BundleCue::Bgm_Login)))
        AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Home);
}

// ---- the scene

void HomeSequence::Bind(SceneFields& fields) { fields.Bind(NAMED(_root, _nullCanvas, _homeCanvas, _homeCharacter)); }

void HomeSequence::WhenCreated() {} // to come

void HomeSequence::SetDisplay(bool isShown) { _root->SetActive(isShown); }
void HomeSequence::SetCanvasCamera(bool) {} // to come

Routine HomeSequence::ForceInitialize() { co_return; } // to come

Handle<HomeButton> HomeSequence::GetHomeButton(TargetButtonType type) const
{
    switch (type)
    {
    case TargetButtonType::Gacha: return _homeCanvas->GetSubButtonSet()->Find(MstHomeButtonTypeEnum::Gacha);
    case TargetButtonType::PartyEdit: return _homeCanvas->GetSubButtonSet()->Find(MstHomeButtonTypeEnum::Party);
    case TargetButtonType::MainStory:
        return _homeCanvas->GetMainButtonSet()->Find(MstHomeButtonTypeEnum::DungeonSelect);
    case TargetButtonType::WorldMap: return _homeCanvas->GetMainButtonSet()->Find(MstHomeButtonTypeEnum::WorldMap);
    }
    return nullptr;
}

Routine HomeSequence::FocusButton(TargetButtonType, Callback<void()>) { co_return; } // to come
Routine HomeSequence::WaitUpdateHomeCharacter(bool, bool) { co_return; } // to come
Routine HomeSequence::WaitUpdateHomeCharacterForStyleEffect() { co_return; } // to come

} // namespace App
