#pragma once
#include "menus/home/HomeButtonSet.hpp"

namespace App
{

// What opens over the home itself: its owner does that.
class SystemButtonSet final : public HomeButtonSet
{
public:
    Callback<void(MstHomeButtonTypeEnum type)> OnTapSystemButton;

    void SetBadge(bool isTutorial);
    void SetBadgeButtonType(MstHomeButtonTypeEnum type, bool onOff);

private:
    void OnTap(MstHomeButtonTypeEnum type) override;
};

} // namespace App
