/*
 * Fills the dialog content that announces a newly opened quest or tells why one can't be played,
 * and builds the dialogs around it. For a refused quest the result of the check picks either a
 * plain message or a list of conditions, which are sorted and written line by line in a warning
 * colour. Where an unfinished earlier quest stands in the way, the dialog may also offer to go to
 * its place. The routine at the end opens whatever dialog comes out of this and does nothing when
 * there is none.
 */
#include "coast/WorldMapDialogContent.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/story_tour.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(WorldMapDialogContent)

namespace
{

using Words = MstMessageTypeEnum;
using Condition = MstQuestConditionTypeEnum;
using CheckResult = CalcQuest::QuestPlayableCheckResultEnum;

int OrderOf(Condition type)
{
    switch (type)
    {
    case Condition::HaveQuestTicket: return 1;
    case Condition::Period: return 2;
    case Condition::WorldLayerOriginClear: return 3;
    case Condition::CharaLevel: return 4;
    case Condition::ClearQuest: return 5;
    // Types without a place in the order, such as keywords, get 0 and so come before all the
    // others.
    default: return 0;
    }
}

std::string GetNewsText(const MstQuestRecord* quest)
{
    if (const auto place = GetWorldMapPlace(quest, Master()))
        return Message::Get(Words::OpenWorldQuest, {place->DisplayName});
    // A quest that is found at neither kind of place has no news text.
    return GetWorldMapEventPlace(quest, Master()) ? Message::Get(Words::MsgAppear, {quest->DisplayName}) : "";
}

// The tour whose prize opens the quest; none for a quest that chores open.
Ref<const MstStoryTourRecord> FindTour(const MstQuestRecord* quest)
{
    // The way goes backwards: from the reward that hands out this quest's ticket, to the tour
    // prize that holds the reward, to the tour that has the prize. A missing link ends the search
    // with null.
    const auto reward = FindSingle(Master().Get<MstRewardRecord>(),
        [quest](const auto& row) { return row.ItemType == MstItemTypeEnum::QuestTicket && row.ItemId == quest->Id; });
    const auto prize = reward ? FindSingleBy(Master().Get<MstStoryTourPointRewardRecord>(),
                                    &MstStoryTourPointRewardRecord::RewardId, reward->Id)
                              : nullptr;
    return prize ? FindBy(Master().Get<MstStoryTourRecord>(), &MstStoryTourRecord::EventReward, prize->Id) : nullptr;
}

// One condition as the player reads it, each line in the colour of what is missing.
class ConditionLine
{
public:
    ConditionLine(const MstQuestRecord* quest, std::string colour) : _quest(quest), _colour(std::move(colour)) {}

    std::string Write(const MstQuestConditionRecord& condition) const
    {
        const int64_t value = condition.QuestConditionValue;
        switch (condition.QuestConditionType)
        {
        case Condition::CharaLevel:
            // Here the condition's value names the character and the additional value is the
            // level, so a level of 30 reads as the name followed by ":Lv.30".
            return InColour(GetDisplayName(Master().Get<MstCharaRecord>().Get(value)) + ":Lv."
                + std::to_string(condition.AdditionalValue));
        case Condition::ClearQuest: return WriteQuest(Master().Get<MstQuestRecord>().Get(value));
        case Condition::GetKeyword: return WriteKeyword(value);
        case Condition::Period: return WritePeriod(Master().Get<MstPeriodRecord>().Get(value));
        case Condition::WorldLayerOriginClear: return InColour(Message::Get(Words::MsgClear, {NameOfTown(value)}));
        // The ticket line is looked up through the quest itself, so without a quest it stays
        // empty.
        case Condition::HaveQuestTicket: return _quest ? WriteTicket() : "";
        default: return "";
        }
    }

private:
    std::string InColour(const std::string& text) const { return "<color=" + _colour + ">" + text + "</color>"; }

    std::string WriteQuest(const Ref<const MstQuestRecord>& before) const
    {
        if (!before)
            return "";
        std::string line;
        // When the earlier quest belongs to a style, a first line tells whose it is. That line
        // stays outside the colour tags.
        if (const int64_t styleId = GetQuestTargetStyle(before, Master()).first; styleId > 0)
            line = Message::Get(
                       Words::TargetQuest, {GetStyleAndCharaName(Master().Get<MstPlayerStyleRecord>().Get(styleId))})
                + "\n";
        line += InColour(Message::Get(Words::ConditionClear, {std::string(before->DisplayName)}));
        const auto here = GetWorldMapPlace(_quest, Master()), there = GetWorldMapPlace(before, Master());
        // The place is added only when it differs from that of the quest being asked about; within
        // one place it would tell the player nothing new.
        if (here && there && here->Id != there->Id)
            line += "\n" + InColour("(" + std::string(there->DisplayName) + ")");
        return line;
    }

    std::string WriteKeyword(int64_t keywordId) const
    {
        // A keyword has an element for each level; the first one supplies the word.
        const auto element = FindSingle(Master().Get<MstKeywordElementRecord>(),
            [keywordId](const auto& row) { return row.Id == keywordId && row.Lv == 1; });
        return element ? InColour(Message::Get(Words::Keyword) + "「" + GetWord(element, false, false, false) + "」")
                       : "";
    }

    std::string WritePeriod(const Ref<const MstPeriodRecord>& period) const
    {
        // Only a start that is still ahead is worth telling. A period that has begun, or has no
        // record, gives an empty line.
        return period && period->Start > Time()
            ? InColour(Message::Get(Words::TimeSince, {AppTimeUtil::GetYmdHmString(period->Start)}))
            : "";
    }

    std::string WriteTicket() const
    {
        const auto tour = FindTour(_quest);
        // Without a tour behind the ticket, the text speaks of missions instead.
        return InColour(tour ? Message::Get(Words::ConditionInfoStoryTourReward, {tour->Title})
                             : Message::Get(Words::MsgMissionClearCondition));
    }

    static std::string NameOfTown(int64_t labelId)
    {
        return std::string(
            FieldOf(Master().Get<MstWorldLayerLabelRecord>().Get(labelId), &MstWorldLayerLabelRecord::DisplayName));
    }

    // This is borrowed and may be null, so a line must not outlive the record it was made with.
    const MstQuestRecord* _quest;
    std::string _colour;
};

} // namespace

void WorldMapDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_iconImage, _eventStoryIcon, _infoText, _textColorContainer));
}

void WorldMapDialogContent::Initialize(const Setting& setting)
{
    UIUtil::SetDisplay(this, true);
    // The event icon is put away first, since content that is filled again may still show it from
    // the last time.
    UIUtil::SetDisplay(_eventStoryIcon, false);
    if (setting.Type == DialogContentType::NewQuestInfo)
    {
        // Without a quest the picture and text stay as they are, but the unlock sound still plays.
        if (setting.OpenPlayableQuestRecord)
        {
            ShowPicture(setting.OpenPlayableQuestRecord);
            UIUtil::SetText(_infoText, GetNewsText(setting.OpenPlayableQuestRecord));
        }
        AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_01);
        return;
    }
    if (setting.Type == DialogContentType::NeedDestinyChoice)
        ShowMissingStyle(setting.TargetDestinyStyle);
    else if (setting.PlayableConditions.empty())
        return;
    else
    {
        ShowPicture(setting.TargetQuestRecord);
        UIUtil::SetText(_infoText, GetConditionsText(setting, GetCautionColour()));
    }
    AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Cannot);
}

void WorldMapDialogContent::ShowMissingStyle(int64_t styleId)
{
    if (styleId <= 0)
        return;
    SpriteManager::SetStyleFace(_iconImage, styleId, _loadInfo);
    UIUtil::SetText(_infoText,
        Message::Get(Words::MsgCharaNotHaveCaution,
            {GetDisplayName(GetChara(Master(), styleId)), std::string(GetHeroName(&Hub()->User()))}));
}

void WorldMapDialogContent::ShowPicture(const MstQuestRecord* quest)
{
    // The image is hidden before the choice, so that the event icon doesn't appear beside an old
    // picture.
    UIUtil::SetDisplay(_iconImage, false);
    const auto place = GetWorldMapPlace(quest, Master());
    // The face of the quest's style wins over the icon of its place; the general event icon serves
    // only when there is neither.
    if (const int64_t styleId = GetQuestTargetStyle(quest, Master()).first; styleId > 0)
        SpriteManager::SetStyleFace(_iconImage, styleId, _loadInfo);
    else if (place)
        SpriteManager::SetWorldMapIconImage(_iconImage, place->IconId, _loadInfo);
    else
        UIUtil::SetDisplay(_eventStoryIcon, GetWorldMapEventPlace(quest, Master()) != nullptr);
}

std::string WorldMapDialogContent::GetCautionColour() const
{
    const Colour colour = _textColorContainer ? _textColorContainer->GetColor("CautionLv2") : Colour::Of(0);
    // Shares are clamped first, so each part fits in two hex digits: 0.5 gives 127.5, which rounds
    // to 128 and is written as 80.
    const auto part = [](float share) { return int(std::lround(std::clamp(share, 0.0f, 1.0f) * 255)); };
    // This holds the hash sign, six digits and the closing zero, and nothing more.
    char text[8];
    std::snprintf(text, sizeof text, "#%02X%02X%02X", part(colour.R), part(colour.G), part(colour.B));
    return text;
}

std::string WorldMapDialogContent::GetConditionsText(const Setting& setting, const std::string& caution)
{
    std::string text =
        Message::Get(setting.Type == DialogContentType::NotMakeCondition ? Words::MsgConditionsInfo
                                                                         : Words::NextWorldQuestCondition)
        + "\n";
    // The setting is constant, so a copy is sorted. Conditions of the same type keep the order
    // they came in.
    auto conditions = setting.PlayableConditions;
    std::ranges::stable_sort(
        conditions, {}, [](const auto& condition) { return OrderOf(condition->QuestConditionType); });
    const ConditionLine line(setting.TargetQuestRecord, caution);
    for (const auto& condition : conditions)
        text += "\n" + line.Write(*condition);
    return text;
}

// ---- the dialogs around it

Ref<Dialog::Setting> WorldMapDialogContent::MakeDialog(std::string title, const Setting& setting)
{
    const auto dialog = MakeRef<Dialog::Setting>(std::move(title), "coast/WorldMapDialogContent");
    dialog->InitializeContent<WorldMapDialogContent>(setting);
    return dialog;
}

void WorldMapDialogContent::OfferMove(Dialog::Setting& dialog, MstMessageTypeEnum stay, const Callback<void()>& onMove)
{
    dialog.SetYesNo(Words::ToWorldMapPlace, stay);
    // Only Yes leads away; every other way of pressing leaves the player where they are.
    dialog.OnClick = {Always, [onMove](Dialog::ButtonType pressed)
        {
            if (pressed == Dialog::ButtonType::Yes)
                onMove();
        }};
}

Ref<Dialog::Setting> GetWorldMapDialogContentSetting(const Ref<const MstQuestRecord>& quest, CheckResult playableCheck,
    const Callback<void(std::optional<TranslateSetting>)>& toOtherPlaceAction, bool forceOtherPlaceMove)
{
    // Makes the plain dialogs, which need no picture or list because a single message says it all.
    const auto tell = [](MstMessageTypeEnum message)
    {
        const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
        dialog->Title = Message::Get(Words::NotPlayable);
        dialog->Message = Message::Get(message);
        return dialog;
    };
    // The daily limit is answered before conditions are looked at, since it is a result of its own
    // and not a condition error.
    if (quest && playableCheck == CheckResult::PlayCntLimitParDay)
        return tell(Words::MsgOverPlayableNumPerDay);
    const auto conditions = GetPlayableConditionRecords(quest, Master());
    if (!quest || playableCheck != CheckResult::PlayableConditionError || conditions.empty())
        return nullptr;
    // A period that is over can't be met any more, so listing the other conditions would only
    // raise false hopes.
    if (const auto period = GetPlayablePeriodCondition(quest, Master()); period && period->End < TimeUtil::ServerTime())
        return tell(Words::MsgNotPlayableQuest);

    // The lines shown come from the check made here, while the search for a quest to go to runs
    // over all of the quest's condition records.
    const auto dialog = WorldMapDialogContent::MakeDialog(Message::Get(Words::MsgNotPlayableQuest),
        {.Type = WorldMapDialogContent::DialogContentType::NotMakeCondition,
            .PlayableConditions = Hub<StoryMaps>()->CheckQuestPlayable(quest->Id).second,
            .TargetQuestRecord = quest});
    const auto isBefore = [&](const auto& condition)
    {
        const int64_t id = condition->QuestConditionValue;
        // An earlier quest counts only while it isn't achieved and, unless a move is forced, when
        // it is in another quest list. For one in the same list there is nowhere to go.
        return condition->QuestConditionType == Condition::ClearQuest && id > 0
            && !Hub<QuestEntry>()->IsAchieveQuest(id) && (forceOtherPlaceMove || !IsSameQuestList(quest, id, Master()));
    };
    // Only the first match in record order is offered, even when several earlier quests are open.
    if (const auto before = std::ranges::find_if(conditions, isBefore); before != conditions.end())
        WorldMapDialogContent::OfferMove(*dialog, forceOtherPlaceMove ? Words::Cancel : Words::StayWorldMapPlace,
            {Always, [toOtherPlaceAction, id = (*before)->QuestConditionValue]
                { toOtherPlaceAction(TranslateSetting::Create(id)); }});
    return dialog;
}

// The arguments are taken by value because the routine goes on after its first pause, when
// references to the caller's variables might no longer hold.
Routine TellWhyNotPlayable(Ref<const MstQuestRecord> quest, CheckResult playableCheck,
    Callback<void(std::optional<TranslateSetting>)> toOtherPlaceAction, bool forceOtherPlaceMove)
{
    // Null means there is nothing to explain, and the routine ends without opening anything.
    if (const auto dialog =
            GetWorldMapDialogContentSetting(quest, playableCheck, toOtherPlaceAction, forceOtherPlaceMove))
        co_yield DialogManager::OpenModal(dialog);
}

} // namespace App
