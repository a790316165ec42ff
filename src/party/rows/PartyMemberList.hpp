#pragma once
#include "engine/ClipPlayer.hpp"
#include "party/rows/CharacterListItem.hpp"
#include "party/rows/ExtraMemberListItem.hpp"
#include "party/rows/PartyEditSpiritInfo.hpp"
#include "party/rows/SpiritMemberItem.hpp"

namespace App
{

// A party on the screen where parties are made up: a card for each place, the guest's and the party's own spirit. It
// only shows what it is given, again after every change. Taps on the cards go on to the screen.
class PartyMemberList final : public QelComponent, public IEventSystemCharaListItem
{
public:
    struct Setting
    {
        Handle<SceneObject> Parent; // with the IEventSystemCharaListItem that hears of taps
        int32_t PartyNo = 0; // of the party to show, when it isn't given
        Ref<App::PartyData> PartyData;
        Ref<App::ClientPartyData> ClientPartyData; // on a run
        PartyEditMode Mode = PartyEditMode::Edit;
        PartyEditParamType ParamType = PartyEditParamType::Home;
        Ref<ClientPartyUnitData> ExtraUnit; // a guest
        std::optional<PartyEditQuestInfo> QuestInfo;
        App::DispStatusType DispStatusType = App::DispStatusType::Level;
    };
    using Position = MstPartyUnitPositionEnum;

    Callback<void(SpiritMemberItem*)> OnSelectSpiritItem, OnPressSpiritItem;
    Callback<void(ExtraMemberListItem*)> OnPressExtraItem;

    void Initialize(const Setting& setting);
    bool IsReady() const; // it stands still, and its pictures are there
    void PlayInAnimation();
    void SetPosition(float x, bool animation); // it slides there

    void ShowSpiritInfo(const Ref<SpiritData>& spirit, bool show); // what the party's spirit does for each
    void SetDispStatusType(DispStatusType type);
    void SetDispExtraMember(bool isShown); // the guest's place

    const std::vector<Handle<CharacterListItem>>& GetCurrentCharacterListItems() const { return _charaListItem; }
    Handle<SpiritMemberItem> GetCurrentSpiritMemberItem() const { return _spiritItem; }

    void OnTapChara(CharacterListItem* card) override { Relay(&IEventSystemCharaListItem::OnTapChara, card); }
    void OnPressChara(CharacterListItem* card) override { Relay(&IEventSystemCharaListItem::OnPressChara, card); }
    void OnTapWeapon(CharacterListItem* card) override { Relay(&IEventSystemCharaListItem::OnTapWeapon, card); }
    void OnPressWeapon(CharacterListItem* card) override { Relay(&IEventSystemCharaListItem::OnPressWeapon, card); }
    void OnTapAccessory(CharacterListItem* card) override { Relay(&IEventSystemCharaListItem::OnTapAccessory, card); }
    void OnPressAccessory(CharacterListItem* card) override
    {
        Relay(&IEventSystemCharaListItem::OnPressAccessory, card);
    }
    void OnTapSpirit(CharacterListItem* card) override { Relay(&IEventSystemCharaListItem::OnTapSpirit, card); }
    void OnPressSpirit(CharacterListItem* card) override { Relay(&IEventSystemCharaListItem::OnPressSpirit, card); }
    void OnTapSpiritSkill(CharacterListItem* card) override
    {
        Relay(&IEventSystemCharaListItem::OnTapSpiritSkill, card);
    }
    void OnTapProtectionAbility(Ref<const MstAbilityRecord> ability) override
    {
        Relay(&IEventSystemCharaListItem::OnTapProtectionAbility, ability);
    }

private:
    void Bind(SceneFields& fields) override;
    template <class Message, class What>
    void Relay(Message message, const What& what)
    {
        if (_setting.Parent && IsReady())
            _setting.Parent->Send(message, what);
    }
    CharacterListItem::Setting MakeCardSetting(Position position) const;
    void SetPartySpirit(const Ref<SpiritData>& spirit);
    CharacterListItem* GetSameCharaItem(const CharaData* chara) const;
    void ShowUnit(CharacterListItem* card, Position position, const PartyUnitData* unit);
    void ShowExtra();
    bool IsEventSpirit(const SpiritData* spirit) const;
    bool IsFiveMain() const { return _setting.Mode == PartyEditMode::EditFiveMain; }

    Handle<SceneObject> _nullRoot;
    std::vector<Handle<CharacterListItem>> _charaListItem; // in the order of their places
    Handle<ExtraMemberListItem> _extraCharaListItem;
    Handle<SpiritMemberItem> _spiritItem;
    Handle<PartyEditSpiritInfo> _spiritInfo;
    Handle<ClipPlayer> _inAnimation; // "Default"

    Setting _setting;
    bool _isMove = false;
};

} // namespace App
