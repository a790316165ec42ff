/*
 * Shows the fallen crew's portrait and floor, and lets the player ask at intervals whether help
 * has come. Open stores the setting, loads all pictures and only then displays the root; Close
 * plays the way out and hides it again. The asking itself is left to the callbacks in the setting,
 * whose owner calls KeepRequesting when nobody has come, which starts the wait over. EachFrame
 * derives the countdown and the refresh button from that one time.
 */
#include "rescue/top/RescueRequesting.hpp"

#include "audio/AudioManager.hpp"
#include "base/Format.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/rescue.hpp"
#include "sns/SnsManager.hpp"

namespace App
{

HOVRA_COMPONENT(RescueRequesting)

void RescueRequesting::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_btnCancel, _btnRefresh, _btnReturn, _textLayerName, _textFloorNum, _textTimer, _anim, _root,
        _nullChara, _imgShadow, _imgOutline, _imgCover, _captureButton));
}

void RescueRequesting::WhenCreated()
{
    OnTap(_btnCancel, {this, &RescueRequesting::AskCancel});
    // Takes a pointer to the member rather than the callback, since the setting is still empty
    // here. The callback is looked up at the tap, so it belongs to the latest Open, and taps are
    // dropped while something is running.
    const auto whenIdle = [this](Callback<void()> Setting::* callback)
    {
        return Callback<void()>{this, [this, callback]
            {
                if (IsIdle())
                    (_setting.*callback)();
            }};
    };
    UIUtil::AddListener(_btnRefresh, whenIdle(&Setting::OnClickRefreshCallback));
    UIUtil::AddListener(_btnReturn, whenIdle(&Setting::OnClickReturnCallback));
    SnsManager::ShareFrom(_captureButton, this,
        {this,
            [this]
            {
                return SnsContents::GetRescueRequesting(
                    _setting.RescueId, _setting.FloorRecord->Id, _setting.FloorRecord->FloorIdx, _setting.StyleId);
            }},
        {this, &RescueRequesting::IsIdle});
}

Routine RescueRequesting::Open(Setting setting)
{
    _setting = std::move(setting);
    // The Id of a floor record is the key of its layer; the floor within it is told by FloorIdx.
    const auto layer = Master().Get<MstRescueLayerRecord>().Get(_setting.FloorRecord->Id);
    UIUtil::SetText(_textLayerName, FieldOf(layer, &MstRescueLayerRecord::LayerName));
    UIUtil::SetText(_textFloorNum, std::to_string(_setting.FloorRecord->FloorIdx));
    UIUtil::SetDisplay(_captureButton, _setting.CharaId > 0);
    _portrait.LoadKneeUp(_setting.CharaId, MstDramaCharaFaceTypeEnum::Pain);
    // Both loads are waited for before the root is displayed, so the layers and the portrait
    // appear together.
    co_yield LoadLayers();
    co_yield _portrait.WaitForLoad();
    UIUtil::SetDisplay(_root, true);
    _portrait.Show(_nullChara); // only what is shown can be made visible
    UIUtil::PlaySafe(_anim, "Default");
    // Run without waiting, so that Open ends without the half second before the sound.
    Run(PlayOpeningSound());
}

Routine RescueRequesting::LoadLayers()
{
    // With nobody to be seen there is no picture to load, and the three images are left as they
    // are.
    if (_setting.CharaId < 1)
        co_return;
    SpriteManager::SetCharaKneeUp(_imgShadow, _setting.CharaId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    // There is only something to wait for if a load has been started.
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    const auto figure = _imgShadow->GetPicture();
    // One loaded picture serves all three images, the shadow included. If it failed to load, they
    // are hidden.
    for (Image* layer : {_imgShadow, _imgOutline, _imgCover})
    {
        layer->SetPicture(figure);
        UIUtil::SetDisplay(layer, bool(figure));
    }
}

Routine RescueRequesting::PlayOpeningSound()
{
    co_yield Seconds{0.5f};
    AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Slide_01);
}

Routine RescueRequesting::Close()
{
    // Makes it harmless to close a view that was never opened or is closed already.
    if (!_root->IsActive())
        co_return;
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
    UIUtil::SetDisplay(_root, false);
}

// ---- looking whether somebody has come

void RescueRequesting::KeepRequesting() { _lastUpdateTime = TimeUtil::ServerTime(); }

float RescueRequesting::GetPause() const
{
    // Measured in server time. Ten seconds after KeepRequesting it gives 19, and below 0 the
    // player has simply waited longer than needed.
    return UpdateIntervalSeconds - float((TimeUtil::ServerTime() - _lastUpdateTime).Seconds());
}

std::string RescueRequesting::GetTimerText(float seconds)
{
    // Cutting off and adding one rounds up: 29 shows (00:30), 0.5 shows (00:01), and at 0 the text
    // is gone just as the refresh button comes alive.
    const int64_t left = int64_t(seconds) + 1; // it isn't over before 0
    return seconds > 0 ? Format("({0:D2}:{1:D2})", {left / 60, left % 60}) : "";
}

void RescueRequesting::EachFrame()
{
    TaskComponent::EachFrame();
    const float pause = GetPause();
    UIUtil::SetText(_textTimer, GetTimerText(pause));
    UIUtil::SetButtonInteractable(_btnRefresh, pause <= 0);
}

// ---- giving up

Routine RescueRequesting::AskCancel()
{
    using enum MstMessageTypeEnum;
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = "【" + GetLayerAndFloorName(_setting.FloorRecord, Master()) + "】";
    dialog->Message = Message::Get(MsgAskCancelRequest) + "\n\n" + Message::Get(CautionAskCancelRequest);
    dialog->SetYesNo(CancelRequestRescue, Cancel);
    // Any answer but Yes leaves the request running. OnCancel does the actual giving up.
    if (co_await DialogManager::Ask(dialog) == Dialog::ButtonType::Yes)
        _setting.OnCancel();
}

} // namespace App
