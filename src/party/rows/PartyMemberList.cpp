/*
 * Lays out one party: a card for each place, the party's own spirit with its info, and the guest.
 * Initialize fills the spirit first, because the cards take it from the spirit item, then the
 * cards, then the guest, who is compared with them, and last the spirit info, which asks the cards
 * for their places. Messages from the cards pass to the parent only while IsReady holds, that is
 * with a party shown, no slide running and the cards idle.
 */
#include "party/rows/PartyMemberList.hpp"

#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/Tween.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(PartyMemberList)

void PartyMemberList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullRoot, _charaListItem, _spiritItem, _spiritInfo));
    fields.BindOptional(NAMED(_extraCharaListItem, _inAnimation));
}

// ---- a whole party

void PartyMemberList::Initialize(const Setting& setting)
{
    _setting = setting;
    // A party found by its number is put into the kept copy only; the caller's setting stays as it
    // was.
    if (!_setting.PartyData)
        _setting.PartyData = Hub<PartyStore>()->GetPartyData(setting.PartyNo);
    // Without a party the root is hidden and the rest is skipped. IsReady then stays false, so the
    // cards' messages aren't passed on.
    UIUtil::SetDisplay(_nullRoot, bool(_setting.PartyData));
    if (!_setting.PartyData)
        return;
    // The wrapper looks up the list's callback when the tap comes, so the screen may set or
    // replace OnSelectSpiritItem and OnPressSpiritItem after Initialize.
    const auto tell = [this](Callback<void(SpiritMemberItem*)> PartyMemberList::* callback)
    { return Callback<void(SpiritMemberItem*)>(this, [this, callback](auto* slot) { (this->*callback)(slot); }); };
    _spiritItem->OnTap = tell(&PartyMemberList::OnSelectSpiritItem);
    _spiritItem->OnPress = tell(&PartyMemberList::OnPressSpiritItem);
    _spiritInfo->OnTap = {this, &PartyMemberList::OnTapProtectionAbility};
    // Must come before the cards are filled, as MakeCardSetting reads the spirit back from
    // _spiritItem.
    SetPartySpirit(GetSpiritData(&Hub()->User(), _setting.PartyData->MainSpiritUniqueIdx));

    auto card = _charaListItem.begin();
    // Ends when either the places or the cards run out.
    for (int i = 0; i < int(Position::Max) && card != _charaListItem.end(); ++i)
    {
        const Position position{i};
        // Skipping an extra place uses up no card, because the iterator moves on only when a card
        // is filled. Only the five-main mode gives these places cards.
        if (IsExtra(position) && !IsFiveMain())
            continue;
        const auto& units = _setting.PartyData->Units;
        // Units are matched by their PositionIdx, not by their index, and the list may hold nulls.
        // A place nobody holds gets a null unit.
        const auto unit =
            std::ranges::find_if(units, [position](const auto& u) { return u && u->PositionIdx == position; });
        ShowUnit(*card++, position, unit == units.end() ? nullptr : unit->get());
    }
    ShowExtra();
    ShowSpiritInfo(_spiritItem->GetSpiritData(), _setting.DispStatusType == DispStatusType::Spirit);
}

// Holds what is the same for an empty and a taken place; ShowUnit adds the style and the gear.
CharacterListItem::Setting PartyMemberList::MakeCardSetting(Position position) const
{
    CharacterListItem::Setting card;
    const bool isRun = _setting.Mode == PartyEditMode::Dungeon;
    card.DispType = isRun ? CharacterListItem::DispType::Dungeon : CharacterListItem::DispType::PartyEdit;
    card.ParamType = _setting.ParamType;
    card.DispStatusType = _setting.DispStatusType;
    card.ProtectionSpiritData = _spiritItem->GetSpiritData();
    card.Position = position;
    card.UserId = Hub()->GetUserId();
    card.PartyEditMode = _setting.Mode;
    card.QuestInfo = _setting.QuestInfo;
    card.ClientPartyData = _setting.ClientPartyData;
    return card;
}

void PartyMemberList::ShowUnit(CharacterListItem* card, Position position, const PartyUnitData* unit)
{
    auto setting = MakeCardSetting(position);
    // Style 0 marks an empty place, just as a missing unit does. The card is still initialized,
    // without a style.
    if (unit && unit->StyleId != 0)
    {
        const UserData* user = &Hub()->User();
        setting.StyleData = GetStyleData(user, unit->StyleId);
        setting.SetEquip(GetWeaponData(user, unit->WeaponUniqueIdx), GetSpiritData(user, unit->SpiritUniqueIdx),
            unit->DisableSpiritSkill, GetAccessoryData(user, unit->AccessoryUniqueIdx));
    }
    card->Initialize(GetSceneObject(), setting);
}

void PartyMemberList::SetDispExtraMember(bool isShown)
{
    // In five-main mode the guest's place stays hidden, whatever is asked.
    UIUtil::SetDisplay(_extraCharaListItem, isShown && !IsFiveMain());
}

void PartyMemberList::ShowExtra()
{
    SetDispExtraMember(true);
    if (!_extraCharaListItem || IsFiveMain())
        return;
    const auto& guest = _setting.ExtraUnit;
    // A guest for whom IsOwner holds is left out if a card already shows the same character; other
    // valid guests are shown regardless. This reads the cards, so they must be filled before.
    const bool isThere = guest && guest->IsValid() && (!guest->IsOwner() || !GetSameCharaItem(guest->Chara));
    // Any type other than Dungeon is shown as Home on the guest's card.
    const bool isRun = _setting.ParamType == PartyEditParamType::Dungeon;
    _extraCharaListItem->Initialize({.Unit = isThere ? guest : nullptr,
        .ParamType = isRun ? PartyEditParamType::Dungeon : PartyEditParamType::Home,
        .QuestInfo = _setting.QuestInfo,
        .OnPress = {this, [this](ExtraMemberListItem* card)
            {
                // Tested at the moment of the press, so presses during a slide are dropped.
                if (IsReady())
                    OnPressExtraItem(card);
            }}});
    _extraCharaListItem->SetDispStatusType(_setting.DispStatusType);
    if (!isThere && _setting.QuestInfo && _setting.QuestInfo->EventType == MstEventTypeEnum::Rescue)
        _extraCharaListItem->ChangeRescueExtraText();
}

// ---- the party's own spirit

bool PartyMemberList::IsEventSpirit(const SpiritData* spirit) const
{
    const auto& info = _setting.QuestInfo;
    // Season challenges never mark the spirit here, nor does a missing spirit or quest.
    if (!spirit || !info || info->EventType == MstEventTypeEnum::SeasonChallenge)
        return false;
    const auto ids = info->GetEventBonusSpiritId();
    return std::ranges::find(ids, spirit->SpiritId) != ids.end();
}

void PartyMemberList::SetPartySpirit(const Ref<SpiritData>& spirit)
{
    _spiritItem->Initialize(spirit, IsEventSpirit(spirit));
    _spiritItem->SetButton(true);
}

void PartyMemberList::ShowSpiritInfo(const Ref<SpiritData>& spirit, bool show)
{
    // Cards in sub places are passed over.
    for (const auto& card : _charaListItem)
        if (!IsSub(card->GetPosition()))
            card->ShowSpiritProtection(spirit);
    _spiritItem->SetProtectionArrow(show);
    UIUtil::SetDisplay(_spiritInfo, show);
    _spiritInfo->Initialize(spirit);
}

void PartyMemberList::SetDispStatusType(DispStatusType type)
{
    _setting.DispStatusType = type;
    for (const auto& card : _charaListItem)
        card->SetDispStatusType(type);
    if (_extraCharaListItem)
        _extraCharaListItem->SetDispStatusType(type);
    ShowSpiritInfo(_spiritItem->GetSpiritData(), type == DispStatusType::Spirit);
}

// ---- moving

bool PartyMemberList::IsReady() const
{
    // With no cards at all, all_of is true and only the party and the slide decide.
    return _setting.PartyData && !_isMove && std::ranges::all_of(_charaListItem, &CharacterListItem::IsIdle);
}

void PartyMemberList::PlayInAnimation() { UIUtil::PlaySafe(_inAnimation, "Default"); }

void PartyMemberList::SetPosition(float x, bool animation)
{
    constexpr float MoveSeconds = 0.2f;
    const auto place = [this](float at) { GetRect()->AnchoredPosition.X = at; };
    if (!animation)
        return place(x);
    // Raised for the whole slide, which keeps IsReady false until OnComplete lowers it.
    _isMove = true;
    Tween::Go(GetRect()->AnchoredPosition.X, x, MoveSeconds, {this, place},
        {.OnComplete = {this, [this] { _isMove = false; }}});
}

// A null character matches no card and gives null.
CharacterListItem* PartyMemberList::GetSameCharaItem(const CharaData* chara) const
{
    for (const auto& card : _charaListItem)
        if (chara && card->GetCharaId() == chara->CharaId)
            return card;
    return nullptr;
}

} // namespace App
