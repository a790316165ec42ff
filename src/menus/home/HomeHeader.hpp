#pragma once
#include "menus/side/CommonGemInfo.hpp"
#include "menus/side/CommonMainApInfo.hpp"
#include "menus/side/CommonPlayerRank.hpp"

namespace App
{

// What the player has at the top of the home screen and of the side menu.
class HomeHeader final : public QelComponent
{
public:
    Callback<void()> OnTapApCharge, OnTapGemCharge, OnTapFullScreen;

    void Initialize(bool isHome); // the home screen shows no rank

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;

    Handle<AppButton> _fullScreenButton;
    Handle<CommonGemInfo> _comGemInfo;
    Handle<CommonMainApInfo> _comApInfo;
    Handle<CommonPlayerRank> _comPlayerRank;
    bool _isInitialized = false;
};

} // namespace App
