#pragma once
#include "dialogs/Dialog.hpp"
#include "draws/menu/GachaBarStampIcon.hpp"
#include "records/master/gacha.hpp"
#include "ui/AppButton.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

// Pulls the line once or ten times: what that costs, and the question before it. Its owner draws.
class GachaButton final : public QelComponent
{
public:
    Callback<void()> OnTap; // it may be drawn: the question comes
    Callback<void()> OnNo, OnYes; // its answer

    void Initialize(const Ref<const MstGachaSetRecord>& set); // keeps those callbacks
    void ClearCallback();
    void SetPrologue();
    Handle<AppButton> GetButton() const { return _button; }

private:
    void Bind(SceneFields& fields) override;
    void ShowPrice(const MstGachaSetRecord& set, MstGachaPayTypeEnum payType, int64_t remain);
    void ShowStamps(const MstGachaSetRecord& set);
    void ShowStep(const MstGachaSetRecord& set);
    void OnTapGachaTicket(const Ref<const MstGachaTicketRecord>& ticket);
    void OnTapGachaGem(const Ref<const MstGachaSetRecord>& set);
    void Ask(const Ref<Dialog::Setting>& question, bool enough);

    Handle<AppButton> _button;
    Handle<QelUICanvasGroupColor> _buttonCanvasGroupColor;
    Handle<Label> _num, _gemNum, _freeDailyOnText, _freeDailyOffText, _balloonText, _balloonNum, _balloonStepText,
        _paidLimitText;
    Handle<SceneObject> _free, _pay, _gem, _freeDailyOn, _freeDailyOff, _balloon, _balloonStepTop;
    Handle<SceneObject> _glow; // as long as something is left to pull
    Handle<SceneObject> _limitAfter; // in the button's place once nothing is left to pull
    Handle<Image> _icon;
    Handle<GachaBarStampIcon> _barStampIcon;
};

} // namespace App
