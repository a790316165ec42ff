#pragma once
#include "kit/cells/GearListItem.hpp"
#include "kit/icons/WeaponIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"

namespace App
{

class WeaponListItem;

struct IEventSystemWeaponItem
{
    virtual ~IEventSystemWeaponItem() = default;
    virtual void OnTapWeaponItem(WeaponListItem* item) = 0;
    virtual void OnPressWeaponItem(WeaponListItem* item) = 0;
};

enum class CautionType
{
    None,
    LevelNotEnough
};

// A weapon as a card in a list, or a place for one. Taps go to the parent.
class WeaponListItem final : public GearListItem
{
public:
    enum class DispParam // what stands below the picture
    {
        Level,
        Hp,
        Attack,
        Defense,
        Rarity,
        LimitBreak,
        None,
        Max
    };

    struct Setting
    {
        Ref<WeaponData> Weapon;
        WeaponListItem::DispParam DispParam = WeaponListItem::DispParam::None;
        EmptyType Type = EmptyType::None;
        Ref<Shared::PartyData> PartyData; // that is being made up
        List<Ref<Shared::PartyData>> LocalPartys; // as they stand on the screen; absent for those that are saved
        Ref<const PartyEditQuestInfo> QuestInfo;
        Ref<const App::EventTimeInfoList> EventTimeInfoList;
        bool IsButton = true;
        bool IsEdit = true; // doesn't tell what other parties use
        bool IsWeaponType = false;
    };

    void Initialize(const Handle<SceneObject>& parent, const Setting& setting);
    void SetDispParam(DispParam param, bool force = false);
    void SetDispCaution(bool isDisp, CautionType type = CautionType::None);
    void SetComBadge(bool onOff);
    void SetWeaponType(bool enable, const WeaponData* weapon);
    void SetColor(Colour colour);

    bool IsEmpty() const override { return !_weapon || _weapon->WeaponId == 0; }
    const Ref<WeaponData>& GetWeaponData() const { return _weapon; }
    EmptyType GetEmptyType() const { return _emptyType; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override;
    void OnTapItem() override;
    void OnPressItem() override;
    void OnPointerUp();
    void EndPress();

    Handle<WeaponIcon> _weaponIcon;
    Handle<SceneObject> _nullCaution, _nullComBadge, _nullWeaponType;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<Label> _cautionText;
    Handle<SceneObject> _parent;
    Ref<WeaponData> _weapon;
    DispParam _dispParam = DispParam::None;
    bool _isPointerUp = false; // a long press waits for the finger
};

} // namespace App
