/*
 * Fills the regular sheet: title, fixed day cells, a character who speaks, and season details for
 * contribution bonuses. SetUp starts the loads and returns when they are done, which is what
 * LoginBonusSheet::Play waits for before it lifts the cover. The character it creates is kept in
 * _chara, and Speak depends on it for both face and voice. Both load infos live as long as the
 * sheet and are released in WhenDestroyed.
 */
#include "home/login/RegularLoginBonus.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "records/master/audio.hpp"
#include "records/master/chara.hpp"
#include "records/master/event.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/model.hpp"
#include "records/user/ranking.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RegularLoginBonus)

void RegularLoginBonus::Bind(SceneFields& fields)
{
    LoginBonusSheet::Bind(fields);
    fields.Bind(NAMED(_contributionSet, _titleText, _periodText, _rankIcon, _comRankBonus, _loopArrow, _backgroundImage,
        _charaImageRoot, _charaMessageRoot, _charaNameText, _messageText, _bonusItems));
}

void RegularLoginBonus::WhenDestroyed()
{
    _loadInfo.Unload();
    _backgroundLoadInfo.Unload();
    LoginBonusSheet::WhenDestroyed();
}

BonusItem* RegularLoginBonus::MakeCell(int32_t day)
{
    // The cells are placed in the scene, not created: day 1 is index 0. With 7 cells, day 8 and
    // day 0 get none.
    return day > 0 && size_t(day) <= _bonusItems.size() ? static_cast<BonusItem*>(_bonusItems[size_t(day) - 1])
                                                        : nullptr;
}

Routine RegularLoginBonus::SetUp(Ref<const MstLoginBonusRecord> bonus)
{
    const auto& master = Master();
    const bool isSeason = bonus->LoginBonusType == MstLoginBonusTypeEnum::Contribution;
    _titleText->Text = bonus->Title;
    UIUtil::SetDisplay(_loopArrow, bonus->LoopFlag == 1);
    UIUtil::SetDisplay(_contributionSet, isSeason);
    if (isSeason)
        SetUpSeason(*bonus);

    const auto set = master.Get<MstLoginBonusMessageSetRecord>().Get(bonus->MessageSetId);
    // A sheet without a message set or a character image is complete here. _chara stays empty, and
    // Speak then keeps the message hidden.
    if (!set || set->SpineImageId < 1)
        co_return;
    _charaNameText->Text = GetDisplayName(master.Get<MstCharaRecord>().Get(set->CharaId));
    SpineManager::LoadSpineBySpineId(set->SpineImageId, SpineManager::Type::Large, _loadInfo,
        {this, [this](const SpineManager::Load& load)
            {
                // Runs when the load reports back; a failed one leaves _chara empty and the sheet
                // goes on without its character.
                if (load && load->Result())
                    _chara = Instantiate(load->Result(), _charaImageRoot)->Get<SpineCharaAnimation>();
            }});
    if (set->BackId > 0)
        SpriteManager::SetDramaBackground(_backgroundImage, set->BackId, _backgroundLoadInfo);
    // Both loads have been started by now, so waiting for one after the other costs no more than
    // the slower of them. The second wait is passed over when no background was asked for.
    co_yield SpineManager::WaitForLoading(_loadInfo);
    if (_backgroundLoadInfo.LoadState)
        co_yield _backgroundLoadInfo.LoadState;
}

void RegularLoginBonus::SetUpSeason(const MstLoginBonusRecord& bonus)
{
    const auto& master = Master();
    // The season is found in two steps: the rank setting that names this bonus as its current one,
    // then the event that uses this setting. With no such setting, the second search matches
    // nothing.
    const auto rank = master.Get<MstContributionRankSettingRecord>().Find(
        [&](const auto& setting) { return setting.CurrentPeriodLoginBonusId == bonus.Id; });
    const auto season = master.Get<MstContributionEventRecord>().Find(
        [&](const auto& event) { return rank && event.ContributionRankSetting == rank->Id; });
    // Without a season, period, rank and rank bonus are hidden together and their contents left
    // alone.
    UIUtil::SetDisplay(_periodText, bool(season));
    UIUtil::SetDisplay(_rankIcon, bool(season));
    UIUtil::SetDisplay(_comRankBonus, bool(season));
    if (!season)
        return;
    _periodText->Text = Message::Get(MstMessageTypeEnum::Period) + AppTimeUtil::GetMdString(season->Start) + "～"
        + AppTimeUtil::GetMdString(season->End);
    // The player's own rank in this season's event.
    _rankIcon->Initialize(FieldOf(GetContributionData(&Hub()->User(), season->Id), &ContributionData::Rank));
    _comRankBonus->Initialize(season->Id, CommonContributionRankBonus::BonusInfoType::None);
}

void RegularLoginBonus::Speak(const MstLoginBonusMessageRecord* message)
{
    // Needs words as well as somebody to say them. A null message, sent when the list has run out,
    // hides the bubble of the one before.
    const bool isSaid = message && _chara;
    UIUtil::SetDisplay(_charaMessageRoot, isSaid);
    if (!isSaid)
        return;
    const auto face = Master().Get<MstSpineFaceAnimationNameRecord>().Get(message->SpineFaceId);
    _chara->PlayFaceAnim(FieldOf(face, &MstSpineFaceAnimationNameRecord::FaceType), false);
    AudioManager::PlayVoice(MstAudioVoiceCategoryEnum::Chara, message->VoiceId);
    _messageText->Text = message->Message;
}

} // namespace App
