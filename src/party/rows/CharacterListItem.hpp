#pragma once
#include "party/rows/CharaListGear.hpp"
#include "party/rows/CharaListSpiritProtection.hpp"
#include "party/rows/CharaListSpiritSkillIcon.hpp"
#include "party/rows/MemberStatusView.hpp"

namespace App
{

class CharacterListItem;

// What a member's card tells its owner: a component on the object that the card was given.
struct IEventSystemCharaListItem
{
    virtual ~IEventSystemCharaListItem() = default;
    virtual void OnTapChara(CharacterListItem* card) = 0;
    virtual void OnPressChara(CharacterListItem* card) = 0;
    virtual void OnTapWeapon(CharacterListItem* card) = 0;
    virtual void OnPressWeapon(CharacterListItem* card) = 0;
    virtual void OnTapAccessory(CharacterListItem* card) = 0;
    virtual void OnPressAccessory(CharacterListItem* card) = 0;
    virtual void OnTapSpirit(CharacterListItem* card) = 0;
    virtual void OnPressSpirit(CharacterListItem* card) = 0;
    virtual void OnTapProtectionAbility(Ref<const MstAbilityRecord> ability) = 0;
    virtual void OnTapSpiritSkill(CharacterListItem* card) = 0;
};

// The card of one place in a party: who stands there, with what, and how strong that makes them.
class CharacterListItem final : public QelComponent
{
public:
    enum class DispType
    {
        List, // without gear
        PartyEdit,
        Swap, // only to be chosen
        Dungeon,
        Extra // only to be looked at
    };
    struct Setting
    {
        CharacterListItem::DispType DispType = CharacterListItem::DispType::PartyEdit;
        PartyEditParamType ParamType = PartyEditParamType::Home;
        App::DispStatusType DispStatusType = App::DispStatusType::Level;
        Ref<PlayerStyleData> StyleData; // none: the place is empty
        Ref<WeaponData> WeaponData;
        Ref<SpiritData> SpiritData; // the member's own
        bool DisableSpiritSkill = false;
        Ref<Shared::SpiritData> ProtectionSpiritData; // the party's
        Ref<AccessoryData> AccessoryData;
        MstPartyUnitPositionEnum Position{};
        int64_t UserId = 0;
        App::PartyEditMode PartyEditMode = App::PartyEditMode::Edit;
        std::optional<PartyEditQuestInfo> QuestInfo;
        Ref<App::ClientPartyData> ClientPartyData; // follows what the card shows

        void SetEquip(const Ref<Shared::WeaponData>& weapon, const Ref<Shared::SpiritData>& spirit,
            bool disableSpiritSkill, const Ref<Shared::AccessoryData>& accessory);
    };

    void Initialize(const Handle<SceneObject>& parent, const Setting& setting);
    // Of gear that the style can't use nothing is left.
    void SetStyle(const Ref<PlayerStyleData>& style);
    void SetWeapon(const Ref<WeaponData>& weapon);
    void SetSpirit(const Ref<SpiritData>& spirit);
    void SetAccessory(const Ref<AccessoryData>& accessory);
    void SetDisableSpiritSkill(bool flag);
    void ShowSpiritProtection(const Ref<SpiritData>& spirit);
    void SetDispStatusType(DispStatusType type);
    void SetEmpty(); // the place, the party's spirit and the owner stay
    void SetSelect(bool isSet);
    void SetEquipButton(bool enable);

    bool IsEmpty() const { return !_chara; }
    bool IsSelected() const { return _nullSelect->IsActive(); }
    bool IsIdle() const { return IsEmpty() || !_status->IsLoading(); } // taps count
    bool IsAlive() const { return _status->IsAlive(); }
    MstPartyUnitPositionEnum GetPosition() const { return _setting.Position; }
    const Ref<CharaData>& GetCharaData() const { return _chara; }
    const Ref<PlayerStyleData>& GetStyleData() const { return _setting.StyleData; }
    const Ref<WeaponData>& GetWeaponData() const { return _setting.WeaponData; }
    const Ref<SpiritData>& GetSpiritData() const { return _setting.SpiritData; }
    const Ref<AccessoryData>& GetAccessoryData() const { return _setting.AccessoryData; }
    bool GetDisableSpiritSkill() const { return _setting.DisableSpiritSkill; }
    int64_t GetUserId() const { return _setting.UserId; }
    int64_t GetCharaId() const { return _chara ? _chara->CharaId : 0; } // none counts 0, here and below
    int64_t GetStyleId() const { return _setting.StyleData ? _setting.StyleData->StyleId : 0; }
    int64_t GetWeaponUniqueIdx() const { return _setting.WeaponData ? _setting.WeaponData->UniqueIdx : 0; }
    int64_t GetSpiritUniqueIdx() const { return _setting.SpiritData ? _setting.SpiritData->UniqueIdx : 0; }
    int64_t GetAccessoryUniqueIdx() const { return _setting.AccessoryData ? _setting.AccessoryData->UniqueIdx : 0; }

    std::pair<std::string, std::string> GetSpiritSkillName() const; // the one in use, the one in reserve
    Handle<AppButton> GetPositionButton() const { return _chara ? _buttonCharacter : _buttonEmpty; }
    Handle<AppButton> GetWeaponButton() const { return _weaponIcon->GetButton(); }

private:
    using Message = void (IEventSystemCharaListItem::*)(CharacterListItem*);

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Callback<void()> Tell(Message message);
    void ShowParts();
    void UpdateDispParam();
    void ShowSpiritSkill(const ClientPartyUnitData& unit);
    Ref<ClientPartyUnitData> MakeUnit() const;
    const PartyEditQuestInfo* QuestInfo() const { return _setting.QuestInfo ? &*_setting.QuestInfo : nullptr; }

    Handle<SceneObject> _nullCharacter, _nullEmpty, _nullGear, _nullPartyStatus, _nullSelect, _comBadge;
    Handle<AppButton> _buttonCharacter, _buttonEmpty, _buttonInfo;
    Handle<Label> _positionText; // of an empty place
    Handle<MemberStatusView> _status;
    Handle<CharaListWeaponItem> _weaponIcon;
    Handle<CharaListSpiritItem> _spiritIcon;
    Handle<CharaListAccessoryItem> _accessoryIcon;
    Handle<CharaListSpiritSkillIcon> _spiritSkillIcon;
    Handle<CharaListSpiritProtection> _charaListSpiritProtection;
    float _selectOffsetY = 15;

    Handle<SceneObject> _parent;
    Setting _setting;
    Ref<CharaData> _chara;
    std::map<int64_t, int64_t> _firstHp; // on a run, by style: what they had when the card was filled
};

} // namespace App
