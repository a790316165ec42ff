/*
 * Extends the screen for given items with tags that say what a thing was given for, and with two
 * counters that run up to the player's present totals. Setting up the tags also adds up what was
 * gained, and the counters start from the total less that gain, so the tags have to be done first.
 * The wait before the tap then plays the counters one after the other.
 */
#include "kit/rewards/ResultItemGetWd.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/ItemSubParams.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/user_data.hpp"
#include "records/user/wall_defense.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ResultItemGetWd)

void ResultItemGetWd::Bind(SceneFields& fields)
{
    ResultItemGet::Bind(fields);
    fields.Bind(NAMED(_wdTagObjList, _cannonShells, _pieces, _wgTagColorDefault, _wgTagColorLucky));
}

void ResultItemGetWd::WhenCreated()
{
    ResultItemGet::WhenCreated();
    for (const auto& tag : _wdTagObjList)
        UIUtil::SetDisplay(tag, false);
    UIUtil::SetDisplay(_cannonShells.Root, false);
    UIUtil::SetDisplay(_pieces.Root, false);
}

void ResultItemGetWd::SetupIcons(const List<Ref<ItemModel>>& items)
{
    ResultItemGet::SetupIcons(items);
    for (size_t i = 0; i < items.size() && i < _wdTagObjList.size(); ++i)
        if (items[i]->ItemType != MstItemTypeEnum::Invalid)
            SetupWdTag(*items[i], _wdTagObjList[i]);
    if (WdEventId > 0)
        SetupWdItemInfo();
}

// An item without a battle grade gets no tag and isn't added to the gains. An Mvp with a damage
// order above 0 shows that order, while other cases show the grade's name. A lucky draw replaces
// the text, but only where there was one.
void ResultItemGetWd::SetupWdTag(const ItemModel& item, SceneObject* tag)
{
    const auto grade = MstWdBattleGradeEnum(GetCommon(&item, EnumSubParamType::WdBattleGrade));
    if (grade == MstWdBattleGradeEnum::Invalid)
        return;
    _isTagged = true;
    const int64_t order = GetCommon(&item, EnumSubParamType::WdDamageOrder);
    const bool isLucky = GetCommon(&item, EnumSubParamType::IsRareLottery) != 0;
    Text text = grade == MstWdBattleGradeEnum::Mvp && order > 0
        ? Text(Message::Get(MstMessageTypeEnum::WdDamageOrderTag, {order}))
        : GetDisplaySimpleName(grade);
    UIUtil::SetDisplay(tag, !text.empty());
    if (!text.empty() && isLucky)
        text = Message::Get(MstMessageTypeEnum::WdRareLotteryTag);
    Label* label = tag->GetInChildren<Label>(true);
    UIUtil::SetText(label, text);
    UIUtil::SetColor(label, isLucky ? _wgTagColorLucky : _wgTagColorDefault);

    if (item.ItemType == MstItemTypeEnum::DungeonItem && item.ItemId == int64_t(MstDungeonItemEnum::MercuryCannonball))
        _cannonShells.Gained += item.ItemCount;
    else if (IsEventItem(&item, MstEventTypeEnum::WallDefense))
        _pieces.Gained += item.ItemCount;
}

// The total already holds the gain: with a total of 1200 and 200 gained, the label starts at 1000
// and CountUp later plays it up to 1200. The max keeps the start at 0 when the total is smaller
// than the gain.
void ResultItemGetWd::Counter::Show(int64_t total) const
{
    UIUtil::SetDisplay(Root, true);
    UIUtil::SetText(Number->Get<Label>(), StringExtensions::WithComma(std::max<int64_t>(0, total - Gained)));
    Number->Set(total, true);
}

void ResultItemGetWd::SetupWdItemInfo()
{
    const UserData* user = QueryContext().User();
    if (!user)
        return;
    // A player with no entry for this event counts as having 0 shells.
    const auto info =
        std::ranges::find_if(user->WalldefenseInfos, [this](const auto& event) { return event->EventId == WdEventId; });
    _cannonShells.Show(info == user->WalldefenseInfos.end() ? 0 : (*info)->MercuryCannonballCount);
    const ItemModel piece{
        .ItemType = MstItemTypeEnum::EventItem, .ItemId = int64_t(MstEventTypeEnum::WallDefense), .EventId = WdEventId};
    _pieces.Show(GetPossession(user, &piece));
}

Routine ResultItemGetWd::WaitBeforeTap()
{
    // A single tagged item is enough to skip this extra second.
    if (!_isTagged)
        co_yield Seconds{1};
    for (const Counter* counter : {&_cannonShells, &_pieces})
        if (counter->Gained >= 1)
            co_yield CountUp(counter->Number);
}

Routine ResultItemGetWd::CountUp(Handle<QelUITextCountUp> number)
{
    co_yield Seconds{0.4f};
    number->GetSceneObject()->GetTransform()->SetLocalScale({1.25f, 1.25f, 1});
    number->Play();
    // The screen may be gone after a yield, so the handle is tested again before each use from
    // here on.
    while (number && number->IsPlaying())
        co_yield Frame{};
    if (number)
        number->GetSceneObject()->GetTransform()->SetLocalScale({1, 1, 1});
}

} // namespace App
