#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/SpiritIcon.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// What the Glims of a party add to a rescue's points: events/RescueBlessingInfo.json
class RescueBlessingInfo final : public QelComponent
{
public:
    struct Setting
    {
        int64_t SpiritId = 0; // that counts there; 0 for none
        int32_t SpiritTotalNum = 0;
        float BonusRate = 1; // 1: nothing
        Callback<void(float bonusRate)> OnClickInfoCallback;
    };

    void Setup(Setting setting);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_objNoEffect, _spiritIcon, _btnInfo, _textBonusRate, _textSpiritTotalNum));
    }
    void WhenCreated() override;

    Handle<SceneObject> _objNoEffect;
    Handle<SpiritIcon> _spiritIcon;
    Handle<AppButton> _btnInfo;
    Handle<Label> _textBonusRate, _textSpiritTotalNum;
    Setting _setting;
};

} // namespace App
