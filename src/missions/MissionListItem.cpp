/*
 * Shows one mission as a row: its progress, its rewards, the time left and the button that suits
 * its state. Setup stores the setting and derives everything visible from it, while the listeners
 * are attached once at creation and look into the stored setting when tapped. A row object can
 * thus be set up again for another mission without new listeners.
 */
#include "missions/MissionListItem.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "hub/event/EventWindows.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/mission.hpp"
#include "records/master/quest.hpp"

namespace App
{

HOVRA_COMPONENT(MissionListItem)

void MissionListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_icons, _textCategory, _textInfo, _textCurrentNum, _textBorderNum, _textReward, _remainTime,
        _objClear, _objAchieveMark, _btnReceive, _btnDetail, _gauge));
}

void MissionListItem::WhenCreated()
{
    UIUtil::AddListener(_btnReceive, {this, [this] { _setting.OnClickReceive(); }});
    UIUtil::AddListener(_btnDetail, {this, [this] { _setting.OnClickDetail(); }});
    for (size_t i = 0; i < _icons.size(); ++i)
        UIUtil::AddListenerLongPress(_icons[i]->Get<AppButton>(),
            {this, [this, i]
                {
                    // There may be more icons than rewards, so the index is checked first; only
                    // titles react to a long press.
                    if (i < _setting.ItemModels.size() && _setting.ItemModels[i]->ItemType == MstItemTypeEnum::Title)
                        _setting.OnLongPressItem(_setting.ItemModels[i]);
                }});
}

void MissionListItem::Setup(Setting setting)
{
    // Stored first, because the mission reference below and the helper methods read from the
    // member.
    _setting = std::move(setting);
    const ExtendMissionData& mission = *_setting.Mission;
    const auto tag = mission.TagId > 0 ? Master().Get<MstMissionTagRecord>().Get(mission.TagId) : nullptr;
    // Progress beyond the goal is cut off: a count of 7 with a border of 5 shows 5/5 and a full
    // gauge.
    const int64_t current = std::clamp<int64_t>(mission.Data->Count, 0, mission.BorderNum);
    UIUtil::SetText(_textCategory, tag ? tag->Text : Text::Empty());
    UIUtil::SetText(_textInfo, mission.Title);
    UIUtil::SetText(_textCurrentNum, StringExtensions::WithComma(current));
    UIUtil::SetText(_textBorderNum, "/" + StringExtensions::WithComma(mission.BorderNum));
    UIUtil::SetText(_textReward, GetRewardName(_setting.ItemModels));
    // The divisor is at least 1, so a border of 0 gives an empty gauge and no division by zero.
    UIUtil::SetGaugeValue(_gauge, float(current) / float(std::max<int64_t>(mission.BorderNum, 1)));
    SetReceiveButton(mission.Data->State);
    SetRemainTime();
    for (size_t i = 0; i < _icons.size(); ++i)
    {
        // With two rewards the third icon and those after it are hidden, which clears what an
        // earlier mission left there. Rewards beyond the last icon have no picture.
        UIUtil::SetDisplay(_icons[i], i < _setting.ItemModels.size());
        if (i >= _setting.ItemModels.size())
            continue;
        const MstItemTypeEnum type = _setting.ItemModels[i]->ItemType;
        const bool isSingle = type == MstItemTypeEnum::Title || type == MstItemTypeEnum::QuestTicket;
        _icons[i]->Initialize(_setting.ItemModels[i], !isSingle);
    }
}

// An unfinished mission offers its details and a reached one an active receive button. A completed
// one keeps that button, disabled, beside the clear sign.
void MissionListItem::SetReceiveButton(MissionState state)
{
    UIUtil::SetDisplay(_btnReceive, state != MissionState::AWAKING);
    UIUtil::SetButtonInteractable(_btnReceive, state == MissionState::BEFORE_REWARD);
    UIUtil::SetDisplay(_btnDetail, state == MissionState::AWAKING);
    UIUtil::SetDisplay(_objAchieveMark, state == MissionState::BEFORE_REWARD);
    UIUtil::SetDisplay(_objClear, state == MissionState::COMPLETE);
}

// Until the event ends; a daily mission until the day does.
void MissionListItem::SetRemainTime()
{
    const MissionData& data = *_setting.Mission->Data;
    const bool isShown = data.EventTypeEnum != MstEventTypeEnum::Normal && data.State != MissionState::COMPLETE;
    UIUtil::SetDisplay(_remainTime, isShown);
    if (!isShown)
        return;
    Time end = EventWindows::GetEventPeriod(data.EventTypeEnum, data.EventId).second;
    // The earlier end counts: if the event runs three more days but the day changes in five hours,
    // a daily mission shows five hours.
    if (_setting.Mission->Category == MstMissionCategoryEnum::DAILY)
        end = std::min(end, AppTimeUtil::GetNextReloginTime(_setting.NowTime));
    _remainTime->SetTime(_setting.NowTime, end);
}

// Names the first reward only and wraps it in a further message when there are more. Titles go
// without a count, and a ticket is named after its quest, or left blank if that quest is unknown.
std::string MissionListItem::GetRewardName(const List<Ref<ItemModel>>& rewards)
{
    if (rewards.empty())
        return "";
    const MasterdataAccessor& master = Master();
    const ItemModel& first = *rewards.front();
    std::string name = GetItemName(&first, master);
    if (first.ItemType == MstItemTypeEnum::QuestTicket)
    {
        const auto quest = master.Get<MstQuestRecord>().Get(first.ItemId);
        name = quest ? Message::Get(MstMessageTypeEnum::QuestTicketDetail, {quest->DisplayName}) : "";
    }
    else if (first.ItemType != MstItemTypeEnum::Title)
    {
        // Replaced before the count is added, so this type takes its name from the message table
        // and still shows its number.
        if (first.ItemType == MstItemTypeEnum::StarOfFate)
            name = Message::Get(MstMessageTypeEnum::StarOfFate);
        name = Message::Get(MstMessageTypeEnum::MissionRewardNameAndCount, {name, first.ItemCount});
    }
    return rewards.size() > 1 ? Message::Get(MstMessageTypeEnum::MissionRewardEtc, {name}) : name;
}

} // namespace App
