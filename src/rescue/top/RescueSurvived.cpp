/*
 * Tells the player who has come to the rescue, in a window made from a template. Show creates it,
 * starts Open on it and waits until it is closed. Open loads the rescuer's picture before anything
 * is seen, then fills in the texts; Close plays the way out and destroys the object. FloorRecord,
 * RescuerData and RentalUnitData must all be set, as they are read without a check.
 */
#include "rescue/top/RescueSurvived.hpp"

#include "audio/AudioManager.hpp"
#include "base/Format.hpp"
#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/OpenWindow.hpp"
#include "engine/Template.hpp"
#include "hub/HubBase.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/master/rescue.hpp"
#include "records/user/chara.hpp"
#include "sns/SnsManager.hpp"

namespace App
{

HOVRA_COMPONENT(RescueSurvived)

void RescueSurvived::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _objFriend, _objRankInfo, _btnOk, _imgStyle, _anim, _textMessage, _textRank,
        _textRescuerInfo, _textApNum, _captureButton));
}

void RescueSurvived::WhenCreated()
{
    // Hidden until Open has its picture and texts, so the bare template is never seen.
    UIUtil::SetDisplay(_root, false);
    OnTap(_btnOk, {this, &RescueSurvived::Close});
    SnsManager::ShareFrom(_captureButton, this,
        {this,
            [this]
            {
                // Read when the player shares, not here: _setting is filled only by Open. The
                // floor record's Id goes along with FloorIdx, as the two together name the floor.
                return SnsContents::GetRescuerArrived(_setting.RescueId, _setting.FloorRecord->Id,
                    _setting.FloorRecord->FloorIdx, _setting.RentalUnitData->Style->StyleId,
                    _setting.RescuerData->UserName);
            }},
        {this, &RescueSurvived::IsIdle});
}

Routine RescueSurvived::Show(Handle<SceneObject> parent, Setting setting)
{
    const Handle<RescueSurvived> window = Instantiate<RescueSurvived>(Template::Find("rescue/Survived"), parent);
    // The lambda holds its own copy of the setting. Opening runs as a task of the window, while
    // this routine only waits for the end of it.
    window->Do({window, [window, setting] { return window->Open(setting); }});
    co_yield WaitUntilClosed(window);
}

Routine RescueSurvived::Open(Setting setting)
{
    _setting = std::move(setting);
    SpriteManager::SetStyleKneeUp(
        _imgStyle, _setting.RentalUnitData->Style->StyleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    // There is no load state if nothing has to be waited for; the window then opens at once.
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    ShowTexts();
    UIUtil::SetDisplay(_root, true);
    AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Slide_01);
}

// Needs _setting, and runs before the root is displayed so that no old text shows. The message
// names the rescuer, the floor and the character who was sent.
void RescueSurvived::ShowTexts()
{
    const ProfileDisplayData& rescuer = *_setting.RescuerData;
    const auto chara = Master().Get<MstCharaRecord>().Get(_setting.RentalUnitData->Chara->CharaId);
    // A hero gets a general name from the messages instead of the DisplayName of the design data.
    const std::string name =
        IsHero(chara) ? Message::Get(MstMessageTypeEnum::OtherHeroName) : FieldOf(chara, &MstCharaRecord::DisplayName);
    UIUtil::SetText(_textMessage,
        Message::Get(MstMessageTypeEnum::MsgTeamArrival,
            {rescuer.UserName, FieldOf(_setting.FloorRecord, &MstRescueLayerFloorRecord::FloorName), name}));
    // An order of 0 means no rank, and the whole rank part is hidden; the text set below is then
    // not seen.
    UIUtil::SetDisplay(_objRankInfo, _setting.RankingOrder > 0);
    UIUtil::SetText(_textRank, StringExtensions::WithComma(_setting.RankingOrder));
    UIUtil::SetText(_textRescuerInfo, Format("{0} Lv.{1}", {rescuer.UserName, _setting.RentalUnitData->Chara->Lv}));
    // The mark appears only if the rescuer's UserId is found among the player's friends.
    UIUtil::SetDisplay(_objFriend, bool(GetFriendData(&Hub()->User(), rescuer.UserId)));
    // This is the player's own Rescue stamina as it stands now, not an amount that was gained.
    UIUtil::SetText(_textApNum, std::to_string(GetCurrentStamina(MstStaminaTypeEnum::Rescue)));
}

Routine RescueSurvived::Close()
{
    // The object may go only after the animation has ended, since it plays on this very window.
    // Destroying it also lets the waiting Show go on.
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
    GetSceneObject()->Destroy();
}

} // namespace App
