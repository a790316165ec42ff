/*
 * Fills the gem, AP and rank displays, and refreshes the first two each frame once Initialize has
 * run. Initialize also hands on the tap callbacks, so the owner sets them before calling it.
 */
#include "menus/home/HomeHeader.hpp"

#include "hub/HubBase.hpp"
#include "records/user/profile.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(HomeHeader)

void HomeHeader::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_comGemInfo, _comApInfo));
    fields.BindOptional(NAMED(_comPlayerRank, _fullScreenButton));
}

void HomeHeader::Initialize(bool isHome)
{
    _comGemInfo->OnTapChargeButton = OnTapGemCharge;
    _comGemInfo->Initialize();
    _comApInfo->OnTapChargeButton = OnTapApCharge;
    _comApInfo->Initialize();
    UIUtil::AddListener(_fullScreenButton, OnTapFullScreen);
    UIUtil::SetDisplay(_comPlayerRank, !isHome);
    const auto profile = Hub()->User().Profile;
    // The rank display is optional. Without a profile it is shown but not filled.
    if (!isHome && _comPlayerRank && profile)
        _comPlayerRank->Initialize(profile->UserLv, profile->DispUserExp, profile->NextUserExp);
    _isInitialized = true;
}

void HomeHeader::EachFrame()
{
    if (!_isInitialized)
        return;
    _comGemInfo->UpdateGenNum();
    _comApInfo->UpdateAp();
}

} // namespace App
