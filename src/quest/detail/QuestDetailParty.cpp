/*
 * Shows one party on the quest detail and lets the player turn to the others. Initialize stores
 * the setting, settles on a party number and calls Show, which fills the current row, guest, Might
 * and leader from GetParty. A turn runs through Slide: it changes _currentPartyNo, flips _row to
 * the hidden one of the two rows, fills that through Show and pushes the old row out. A fixed
 * party takes precedence over the number in GetParty and hides the ways to other parties. Turning
 * doesn't save the number; SaveCurrentPartyNo does that separately.
 */
#include "quest/detail/QuestDetailParty.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/WallDefenses.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/EventPartys.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(QuestDetailParty)

void QuestDetailParty::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_partyLists, _extraUnitItem, _swipeBlock, _background, _nullPartyName, _nullExtra, _nullCaution,
        _nullPartyLvCap, _partyNoTexts, _partyNameText, _partyMightNumText, _cautionText, _lvCapNumText, _extraTagText,
        _mightMaterialContainer, _partySortButton, _rightButton, _leftButton, _partyListButton, _carousel, _gestures,
        _leader, _leaderFigure, _leaderAnimation, _weakElements, _strongElements));
}

void QuestDetailParty::WhenCreated()
{
    OnTap(_leftButton, {this, [this] { return Slide(-1); }});
    OnTap(_rightButton, {this, [this] { return Slide(1); }});
    _gestures->OnSwipe.Add({this, &QuestDetailParty::OnSwipe});
    // _row starts at 0, so the second row waits hidden until the first Slide.
    UIUtil::SetDisplay(_partyLists[1], false);
}

void QuestDetailParty::Initialize(Setting setting)
{
    _setting = std::move(setting);
    // A number the player has already turned to survives another Initialize. To go back to the
    // stored one, it must be cleared to 0 first, as ReInitialize does.
    if (_currentPartyNo < 1)
        _currentPartyNo = EventPartys::GetCurrentPartyNo(_setting.QuestInfo);
    SetPartyListButton(false);
    _carousel->Initialize(EventPartys::GetNumbers(_setting.QuestInfo.EventType).Count);
    Show();
}

void QuestDetailParty::ReInitialize()
{
    ClearCurrentParty();
    Initialize(_setting);
}

// ---- which party it is

bool QuestDetailParty::IsWall() const { return _setting.QuestInfo.EventType == MstEventTypeEnum::WallDefense; }

int32_t QuestDetailParty::GetDirtyPartyNo() const
{
    // Numbers start at 1, so 0 means that none has been chosen here yet and the stored one stands
    // in.
    return _currentPartyNo >= 1 ? _currentPartyNo : EventPartys::GetCurrentPartyNo(_setting.QuestInfo);
}

void QuestDetailParty::SaveCurrentPartyNo() const
{
    if (_currentPartyNo >= 1)
        EventPartys::SetCurrentPartyNo(_setting.QuestInfo, _currentPartyNo);
}

Ref<ClientPartyData> QuestDetailParty::GetParty() const
{
    if (_setting.FixedPartyData)
        return _setting.FixedPartyData;
    return IsWall() ? Hub<WallDefenses>()->GetWallDefenseClientPartyData(GetDirtyPartyNo())
                    : Hub<ClientParties>()->GetClientPartyData(GetDirtyPartyNo());
}

bool QuestDetailParty::IsRescue() const { return _setting.QuestInfo.EventType == MstEventTypeEnum::Rescue; }

// ---- what is shown of it

void QuestDetailParty::Show()
{
    // Slide calls this after it has changed _currentPartyNo and _row, so everything below already
    // goes to the incoming row and the new party.
    const bool isFixed = bool(_setting.FixedPartyData);
    Row()->SetParty(GetParty(),
        {.QuestInfo = _setting.QuestInfo,
            .OnTapItem = {this, &QuestDetailParty::OnTapItem},
            .Unchangeable = isFixed,
            .IsOnRun = IsRescue()});
    ShowExtra();
    ShowPartyData();
    for (const auto& way : {_leftButton, _rightButton})
        UIUtil::SetDisplay(way, !isFixed);
    UIUtil::SetDisplay(_nullCaution, isFixed || _setting.RestrictCamp);
    using enum MstMessageTypeEnum;
    // An own party gets the camp text, a fixed one the searching text in a rescue and the
    // fixed-party text elsewhere. It is set even while _nullCaution is hidden.
    UIUtil::SetText(_cautionText,
        Message::Get(!isFixed ? RestrictCamp
                : IsRescue()  ? MsgFloorSearching
                              : MsgFixedParty));
    UIUtil::SetDisplay(_nullPartyLvCap, _setting.QuestInfo.EventType == MstEventTypeEnum::Normal);
    UIUtil::SetText(_lvCapNumText, std::to_string(GetCharaMaxLv(&Hub()->User())));
    Run(ShowLeader());
}

void QuestDetailParty::ShowExtra()
{
    const auto& guest = _setting.ExtraUnit;
    const auto party = GetParty();
    // The guest is compared by character, not by style: if the owner's party already has that
    // character in another style, the guest still isn't shown.
    const bool isThere = guest && guest->Chara && !(party && party->ExistOwnerChara(guest->Chara->CharaId));
    UIUtil::SetDisplay(_nullExtra, isThere);
    UIUtil::SetText(
        _extraTagText, Message::Get(IsRescue() ? MstMessageTypeEnum::RescuePartyExtraTag : MstMessageTypeEnum::Guest));
    if (isThere)
        _extraUnitItem->Initialize({.UnitData = guest,
            .QuestInfo = _setting.QuestInfo,
            .OnTapItem = {this, [this](int64_t styleId) { OpenCharaInfo(styleId, true); }},
            .IsGuest = true,
            .IsOnRun = IsRescue()});
}

void QuestDetailParty::ShowPartyData()
{
    // The setting is optional. The local keeps it alive while the calculation below reads it
    // through a pointer.
    const auto mightSetting = _setting.QuestInfo.CreateMightSetting();
    const bool isSeason = _setting.QuestInfo.EventType == MstEventTypeEnum::SeasonChallenge; // where five fight
    const auto might =
        ClientParties::GetClientPartyMight(GetParty(), mightSetting ? &*mightSetting : nullptr, isSeason);
    UIUtil::SetText(_partyMightNumText,
        _setting.FixedPartyData ? std::to_string(might.Might) : StringExtensions::WithComma(might.Might));
    UIUtil::SetDisplay(_weakElements, might.Might < might.BaseMight);
    UIUtil::SetDisplay(_strongElements, might.Might > might.BaseMight);
    FontMaterial look;
    if (_mightMaterialContainer->TryGetMaterial(might.Might == might.BaseMight ? "Status_UpMix"
                : might.Might > might.BaseMight                                ? "Status_Up"
                                                                               : "Status_Down",
            look))
        look.ApplyTo(_partyMightNumText);

    // A fixed party has no stored record, hence no name, number or mark in the carousel. The Might
    // above is set before the early return because it is needed either way.
    const auto party = _setting.FixedPartyData ? nullptr : Hub<PartyStore>()->GetPartyData(GetDirtyPartyNo());
    UIUtil::SetDisplay(_nullPartyName, bool(party));
    UIUtil::SetDisplay(_carousel, bool(party));
    if (!party)
        return;
    // The place counts from 0 within the numbers of this event type, while the label counts from
    // 1. If they begin at 11, party 13 has place 2 and reads "3".
    const int32_t place = GetDirtyPartyNo() - EventPartys::GetNumbers(_setting.QuestInfo.EventType).First;
    const std::string number = std::to_string(place + 1);
    for (const auto& text : _partyNoTexts)
        UIUtil::SetText(text, number);
    UIUtil::SetText(_partyNameText, party->PartyName);
    _partySortButton->Initialize(party);
    _carousel->SetMark(place);
}

void QuestDetailParty::ReOpenSpine()
{
    // Forgetting the leader makes ShowLeader take the same style for a new one, and skips "OutL",
    // which needs an earlier leader.
    _leaderStyleId = 0;
    Run(ShowLeader());
}

Routine QuestDetailParty::ShowLeader()
{
    const auto party = GetParty();
    const auto leader = party ? party->GetFirstMainUnit() : nullptr;
    const int64_t styleId = leader && leader->Style ? leader->Style->StyleId : 0;
    // The new style is remembered before the first wait, so another call for the same leader stops
    // at the check below instead of playing the entrance twice.
    const int64_t before = std::exchange(_leaderStyleId, styleId);
    if (styleId == before || !UIUtil::IsDisplayHierarchy(_leader))
        co_return;
    if (before > 0)
        co_yield UIUtil::WaitForPlayAnimation(_leaderAnimation, "OutL");
    // The table can be read once the loader is done. The figure gets its height before the picture
    // is shown, and "InL" starts after that.
    co_yield _offsets.Load();
    _leaderFigure->GetRect()->AnchoredPosition.Y = _offsets.GetTable().GetByStyleId(styleId).Pos.Y;
    co_yield _leader->Show(leader, false);
    UIUtil::Restart(_leaderAnimation, "InL");
}

// ---- by hand

Routine QuestDetailParty::Slide(int way)
{
    if (!IsHostReady())
        co_return;
    const auto [first, count] = EventPartys::GetNumbers(_setting.QuestInfo.EventType);
    // Wraps around at both ends. Adding count keeps the left side of the remainder from going
    // negative: with first 1 and count 5, party 1 and way -1 give 1 + (0 - 1 + 5) % 5 = 5, and
    // party 5 and way 1 give 1 + (4 + 1 + 5) % 5 = 1.
    _currentPartyNo = first + (GetDirtyPartyNo() - first + way + count) % count;
    // The outgoing row has to be taken before _row flips, since Row() returns the other one
    // afterwards.
    const Handle<QuestDetailPartyList> old = Row();
    _row = 1 - _row;
    Show();
    co_yield QuestDetailPartyList::PushOut(old, Row(), way);
    ChangeParty(_currentPartyNo);
}

void QuestDetailParty::OnTapItem(int64_t styleId)
{
    if (IsMoving())
        return;
    // An own party opens for editing even from an empty place. A fixed one can't be edited, so a
    // tap shows the member instead, and 0, an empty place, does nothing.
    if (!_setting.FixedPartyData)
        OpenPartyEdit();
    else if (styleId >= 1)
        OpenCharaInfo(styleId, false);
}

void QuestDetailParty::OnSwipe(const Swipe& swipe)
{
    if (!swipe.Over || !IsHostReady())
        return;
    const bool isRight = swipe.Direction == Swipe::Way::Right, isAside = isRight || swipe.Direction == Swipe::Way::Left;
    const auto isOn = [&swipe](const SceneObject* part) { return swipe.Over->IsBelow(part); };
    const bool isParty =
        isOn(_swipeBlock) || isOn(_leftButton->GetSceneObject()) || isOn(_rightButton->GetSceneObject());
    // Swipes over a fixed party end here without effect, as the other branch is for swipes beside
    // the party. There, swipes that begin on a button are ignored, except on _background, which is
    // a button itself and has to be let through by name.
    if (isParty && !_setting.FixedPartyData)
    {
        AppButton::PlaySe(SeMap::SystemType::Slide);
        if (isAside)
            Do({this, [this, isRight] { return Slide(isRight ? -1 : 1); }});
    }
    else if (!isParty && isAside && (swipe.Over == _background || !swipe.Over->GetInParents<AppButton>()))
        (isRight ? OnSwipeRight : OnSwipeLeft)();
}

void QuestDetailParty::SetButtons(bool isOn)
{
    UIUtil::SetButtonInteractable(_leftButton, isOn);
    UIUtil::SetButtonInteractable(_rightButton, isOn);
    Row()->SetAllButtonEnabled(isOn);
}

void QuestDetailParty::SetPartyListButton(bool isOn) { UIUtil::SetDisplay(_partyListButton, isOn); }

} // namespace App
