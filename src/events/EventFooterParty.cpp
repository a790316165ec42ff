/*
 * Shows one party at a time and lets the player turn through them by button or swipe. Two rows
 * take turns: _row is the index of the one on show, and Turn fills the other and pushes the old
 * one out. A fixed party from the Setting replaces the chosen one and switches the turning off.
 * The number lives here until SaveCurrentPartyNo writes it to the store.
 */
#include "events/EventFooterParty.hpp"

#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"

namespace App
{

HOVRA_COMPONENT(EventFooterParty)

void EventFooterParty::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_partyLists, _extraUnitItem, _objExtraFrame, _objExtraBlank, _objPartyName, _swipeBlock,
        _textPartyNo, _textPartyName, _textCaution, _textExtraTag, _leftButton, _rightButton, _gestures));
}

void EventFooterParty::WhenCreated()
{
    OnTap(_leftButton, {this, [this] { return Turn(-1); }});
    OnTap(_rightButton, {this, [this] { return Turn(1); }});
    _gestures->OnSwipe.Add({this, &EventFooterParty::OnSwipe});
    // With two rows, 1 - _row is the idle one; _row must stay 0 or 1.
    UIUtil::SetDisplay(_partyLists[1 - _row], false);
}

void EventFooterParty::Initialize(Setting setting)
{
    _setting = std::move(setting);
    const bool isFixed = bool(_setting.FixedPartyData);
    for (const auto& way : {_leftButton, _rightButton})
        UIUtil::SetDisplay(way, !isFixed);
    UIUtil::SetDisplay(_objPartyName, !isFixed);
    UIUtil::SetDisplay(_textCaution, isFixed);
    UIUtil::SetText(_textCaution, _setting.CautionText);
    // An empty text leaves the tag as it is.
    if (!_setting.ExtraUnitText.empty())
        UIUtil::SetText(_textExtraTag, _setting.ExtraUnitText);
    ShowExtra();
    // The store is read only while no valid number is held, so another Initialize keeps the party
    // the player has turned to.
    if (_currentPartyNo < 1)
        UpdateCurrentParty();
    ShowParty();
}

void EventFooterParty::UpdateCurrentParty() { _currentPartyNo = PartyStore::GetCurrentPartyNo(); }
void EventFooterParty::SaveCurrentPartyNo() const { PartyStore::SetCurrentPartyNo(_currentPartyNo); }

int32_t EventFooterParty::GetNeighbour(int32_t partyNo, int way, int32_t partyNum)
{
    // Numbers start at 1, so the sum is done from 0 and shifted back. With 10 parties, one step
    // back from 1 is (0 - 1 + 10) % 10 + 1 = 10, and one on from 10 is 1. Adding partyNum keeps
    // the remainder from going negative; it must be above 0.
    return (partyNo - 1 + way + partyNum) % partyNum + 1;
}

// ---- who it is

Callback<void(int64_t styleId)> EventFooterParty::OnTapMember() const
{
    // The callback is copied into the tap handler, which drops the style id: any member opens the
    // same thing.
    const auto onTap = _setting.OnTapPartyList;
    return {Always, [onTap](int64_t) { onTap(); }};
}

void EventFooterParty::ShowParty()
{
    const bool isFixed = bool(_setting.FixedPartyData);
    Row()->SetParty(isFixed ? _setting.FixedPartyData : Hub<ClientParties>()->GetClientPartyData(_currentPartyNo),
        {.QuestInfo = _setting.QuestInfo, .OnTapItem = OnTapMember(), .IsOnRun = isFixed});
    const auto party = Hub<PartyStore>()->GetPartyData(_currentPartyNo);
    UIUtil::SetText(_textPartyNo, std::to_string(_currentPartyNo));
    UIUtil::SetText(_textPartyName, party ? party->PartyName : Text::Empty());
}

void EventFooterParty::ShowExtra()
{
    const bool isFixed = bool(_setting.FixedPartyData);
    // The extra unit is shown only beside a fixed party; the blank frame takes its place while the
    // party can still be chosen.
    const bool isThere = isFixed && _setting.ExtraUnit;
    UIUtil::SetDisplay(_objExtraFrame, isThere);
    UIUtil::SetDisplay(_objExtraBlank, !isFixed && _setting.DisplayExtraBlank);
    if (!isThere)
        return;
    _extraUnitItem->Initialize({.UnitData = _setting.ExtraUnit,
        .QuestInfo = _setting.QuestInfo,
        .OnTapItem = OnTapMember(),
        .IsGuest = true,
        .IsOnRun = true});
    _extraUnitItem->SetButtonEnable(false);
}

// ---- by hand

Routine EventFooterParty::Turn(int way)
{
    _currentPartyNo = GetNeighbour(_currentPartyNo, way, PartyStore::GetPartyMaxNum());
    // The old row is taken before _row flips, since Row() then means the new one. That one is
    // filled before the push begins.
    const Handle<QuestDetailPartyList> old = Row();
    _row = 1 - _row;
    ShowParty();
    _setting.OnChangeParty(_currentPartyNo);
    return QuestDetailPartyList::PushOut(old, Row(), way);
}

void EventFooterParty::OnSwipe(const Swipe& swipe)
{
    const bool isRight = swipe.Direction == Swipe::Way::Right;
    if (!swipe.Over || !swipe.Over->IsBelow(_swipeBlock) || _setting.FixedPartyData
        || (!isRight && swipe.Direction != Swipe::Way::Left))
        return;
    // A swipe to the right brings the previous party, like the left button.
    Do({this, [this, isRight] { return Turn(isRight ? -1 : 1); }});
}

} // namespace App
