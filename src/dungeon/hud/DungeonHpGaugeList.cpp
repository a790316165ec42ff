/*
 * Shows the party's gauges and runs the question of who gets a herb. SetSortedUnits gives the
 * items their positions, SetCharaParam fills them and starts Load, and UpdateLoad waits for the
 * faces before the panel becomes visible and Idle begins. The herb button leads to AskRecover, a
 * chosen member to Recover, and that goes back to AskRecover. SetDisplayOrder only numbers the
 * items; AdjustOrder moves their objects to match.
 */
#include "dungeon/hud/DungeonHpGaugeList.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldRecovery.hpp"
#include "dungeon/Dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonHpGaugeList)

void DungeonHpGaugeList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_items, _rectInOut, _canvasGroup, _textHerbNum, _herbButton));
    fields.BindOptional(NAMED(
        _textHerbInfo, _textHerbInfoName, _textHerbInfoNum, _closeButton, _touchBlock, _objHerbInfo, _subBorderLine));
}

void DungeonHpGaugeList::WhenCreated()
{
    _stateMachine.Register(State::Load, {this, &DungeonHpGaugeList::UpdateLoad});
    _stateMachine.RegisterActions(State::Idle, {}, {this, &DungeonHpGaugeList::UpdateIdle});
    // The back key is held only while the question is open. It is given up for Recover and taken
    // again when the question returns.
    _stateMachine.RegisterActions(
        State::AskRecover, {this, &DungeonHpGaugeList::EnterAskRecover}, {}, {this, [this] { _backKey.Pop(this); }});
    _stateMachine.Register(State::Recover, {this, &DungeonHpGaugeList::UpdateRecover});
    UIUtil::AddListener(_herbButton, {this, &DungeonHpGaugeList::OnClickHerb});
    UIUtil::AddListener(_closeButton, {this, &DungeonHpGaugeList::OnClickClose});
    for (const auto& item : _items)
    {
        item->OnClickRecoverCallback = {this, &DungeonHpGaugeList::OnClickRecover};
        item->GetSceneObject()->SetActive(false);
    }
    UIUtil::SetDisplay(_herbButton, false);
    UIUtil::SetDisplay(_objHerbInfo, false);
    UIUtil::SetDisplay(_touchBlock, false);
    UIUtil::SetDisplay(_subBorderLine, false);
    // Stays invisible until UpdateLoad has all the faces.
    _canvasGroup->Opacity = 0;
}

// ---- who is shown

DungeonHpGaugeListItem* DungeonHpGaugeList::Find(Position position) const
{
    // Position::Max is a valid thing to look for, too: it finds an item that shows nobody of the
    // party.
    const auto found = std::ranges::find(_items, position, [](const auto& item) { return item->PosEnum; });
    return found == _items.end() ? nullptr : *found;
}

void DungeonHpGaugeList::SetSortedUnits(const Units& units)
{
    // An open question ends first, since the items may get other positions below.
    if (_stateMachine.IsState(State::AskRecover))
        OnClickClose();
    std::map<Position, std::pair<int64_t, int64_t>> members;
    for (const auto& [position, unit] : units)
        if (unit && unit->IsValid())
            members.emplace(position, std::pair(unit->UserId, unit->Style->StyleId));
    // With the same members in the same places the items keep their positions and order.
    if (_members == members)
        return;
    _members = std::move(members);
    for (const auto& item : _items)
    {
        // Items are matched by owner and style, not by place, so a member who has moved keeps the
        // item and the face already loaded. An item without a match gets Max, which frees it for
        // SetCharaParam.
        const auto member = std::ranges::find_if(
            _members, [&](const auto& other) { return item->IsShowing(other.second.first, other.second.second); });
        item->PosEnum = member == _members.end() ? Position::Max : member->first;
        item->DisplayOrder = DungeonHpGaugeListItem::Invalid;
    }
    SetDisplayOrder();
}

void DungeonHpGaugeList::SetCharaParam(const HpGaugeSetting& setting)
{
    if (IsSub(setting.PosEnum))
        UIUtil::SetDisplay(_subBorderLine, true);
    DungeonHpGaugeListItem* item = Find(setting.PosEnum);
    // Either nobody has this position yet, or its item shows somebody else. The first takes a free
    // item, the second is set up anew in place. With no free item left the member isn't shown.
    if (!item || !item->IsShowing(setting.OwnerUserId, setting.StyleId))
    {
        if (!item)
            item = Find(Position::Max); // shows nobody any more
        if (!item)
            return;
        item->PosEnum = setting.PosEnum;
        item->Setup(setting);
        // Setup has asked for a face, so the list goes through Load again to wait for it.
        _stateMachine.Next(State::Load);
    }
    item->SetValues(setting);
    SetDisplayOrder(); // somebody may be up again
}

void DungeonHpGaugeList::Recover(const HpGaugeSetting& setting)
{
    if (auto* item = Find(setting.PosEnum))
        item->SetHp(setting);
}

void DungeonHpGaugeList::Revival(const Units& units, const HpGaugeSetting& setting)
{
    // Positions first, as Recover finds its item by them. The order comes last because it depends
    // on who has strength left, and SetSortedUnits may have returned early without renewing it.
    SetSortedUnits(units);
    Recover(setting);
    SetDisplayOrder();
}

// In front stand the first four who can, and the guest. When none of the four can, it is one from behind.
void DungeonHpGaugeList::SetDisplayOrder()
{
    // Far above LastMain, so whoever is numbered from here isn't seen. Two main members who are
    // both down, then two others who stand, get 100, 101, 0 and 102: the third takes the front
    // while it is still empty, the fourth finds it filled.
    constexpr int32_t behindStart = 100;
    int32_t front = 0, behind = behindStart;
    for (int32_t i = 0; i < int32_t(Position::Max); ++i)
        if (auto* item = Find(Position(i)))
            item->DisplayOrder = IsExtra(item->PosEnum)                    ? DungeonHpGaugeListItem::Extra
                : item->IsValid() && (front == 0 || IsMain(item->PosEnum)) ? front++
                                                                           : behind++;
    for (const auto& item : _items)
        item->SetDisplay(true);
    // Only noted here. The objects are moved in Idle, so they don't change places under an open
    // question.
    _changeOrder = true;
}

void DungeonHpGaugeList::AdjustOrder()
{
    auto items = _items;
    // Sorts a copy, so _items itself keeps its order. Items that show nobody have Invalid and go
    // to the end.
    std::ranges::stable_sort(items, {}, [](const auto& item) { return item->DisplayOrder; });
    for (size_t i = 0; i < items.size(); ++i)
        items[i]->GetSceneObject()->SetSiblingIndex(int(i));
    _changeOrder = false;
}

Routine DungeonHpGaugeList::UpdateLoad()
{
    while (!std::ranges::all_of(_items, [](const auto& item) { return item->IsLoadFinished(); }))
        co_yield Frame();
    SetDisplayOrder();
    AdjustOrder();
    _canvasGroup->Opacity = 1;
    ShowHerbInfo();
    _stateMachine.Next(State::Idle);
}

void DungeonHpGaugeList::UpdateIdle()
{
    if (_changeOrder)
        AdjustOrder();
}

void DungeonHpGaugeList::Show(bool onOff)
{
    // Does nothing unless the question is open.
    if (!onOff)
        OnClickClose();
    _rectInOut->Show(onOff);
}

// ---- a sip

void DungeonHpGaugeList::SetItemNum(int32_t num)
{
    _itemNum = num;
    UIUtil::SetDisplay(_herbButton, true);
    // While the question is open the button stays off whatever the number. ShowAsking turns it on
    // again from _itemNum.
    UIUtil::SetButtonInteractable(_herbButton, num > 0 && !_stateMachine.IsState(State::AskRecover));
    const std::string text = std::to_string(num);
    UIUtil::SetText(_textHerbNum, text);
    UIUtil::SetText(_textHerbInfoNum, text);
}

void DungeonHpGaugeList::ShowHerbInfo() const
{
    const auto core = Dungeon<FieldRecovery>();
    const auto party = core ? core->OnGetClientPartyData() : nullptr;
    const auto row = party && !party->SupportItem.Items.empty()
        ? Master().Get<MstItemPartySupportRecord>().Get(party->SupportItem.Items.front()->Id)
        : nullptr;
    // A ParamValue of 3000 is shown as 30.
    constexpr int64_t percent = 100; // of ten thousand
    UIUtil::SetText(_textHerbInfoName, row ? row->DisplayName : Text());
    UIUtil::SetText(
        _textHerbInfo, row ? Message::Get(MstMessageTypeEnum::RecoverItemMsg, {row->ParamValue / percent}) : "");
}

void DungeonHpGaugeList::OnClickHerb()
{
    if (!_stateMachine.IsState(State::Idle) || !_rectInOut->IsInOrShow())
        return;
    // The menus can refuse, and then no question opens. Without FieldMenus it opens all the same.
    if (const auto menus = Dungeon<FieldMenus>(); menus && !menus->OpenOverField(FieldMenus::UISubMode::Herb))
        return;
    ShowAsking(true);
    _stateMachine.Next(State::AskRecover);
}

void DungeonHpGaugeList::EnterAskRecover() { _backKey.Push(this, {this, &DungeonHpGaugeList::OnClickClose}); }

void DungeonHpGaugeList::OnClickClose()
{
    if (!_stateMachine.IsState(State::AskRecover))
        return;
    if (const auto menus = Dungeon<FieldMenus>())
        menus->CloseOverField();
    ShowAsking(false);
    _stateMachine.Next(State::Idle);
}

void DungeonHpGaugeList::ShowAsking(bool isAsking)
{
    UIUtil::SetDisplay(_objHerbInfo, isAsking);
    UIUtil::SetDisplay(_touchBlock, isAsking);
    UIUtil::SetButtonInteractable(_herbButton, !isAsking && _itemNum > 0);
    for (const auto& item : _items)
        item->SetDisplayPanel(isAsking);
}

void DungeonHpGaugeList::OnClickRecover(Position position)
{
    if (!_stateMachine.IsState(State::AskRecover))
        return;
    // Only the chosen member keeps its panel while the herb works.
    for (const auto& item : _items)
        if (item->PosEnum != position)
            item->SetDisplayPanel(false);
    const auto core = Dungeon<FieldRecovery>();
    if (core)
        core->UseSupportItem(position);
    _recoverPosEnum = position;
    _stateMachine.Next(State::Recover);
}

Routine DungeonHpGaugeList::UpdateRecover()
{
    const Handle<DungeonHpGaugeListItem> item = Find(_recoverPosEnum);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Heal01);
    AudioManager::PlayVoice(item->StyleId(), VoiceMap::BundleStyleCue::Heal01);
    // Waits for the item's own effect, which its UpdateRecover or WhenDisabled ends.
    while (item && !item->IsRecoverFinished())
        co_yield Frame();
    // Asks anew, so that each panel goes by the strength its member has now.
    ShowAsking(true);
    _stateMachine.Next(State::AskRecover);
    // That was the last one. OnClickClose acts only in AskRecover, so the change of state has to
    // come before it.
    if (_itemNum < 1)
        OnClickClose();
}

} // namespace App
