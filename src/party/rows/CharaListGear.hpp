#pragma once
#include "hub/party/PartyEditQuestInfo.hpp"
#include "kit/icons/AccessoryIcon.hpp"
#include "kit/icons/SpiritIcon.hpp"
#include "kit/icons/WeaponIcon.hpp"
#include "kit/marks/CommonRarityBase.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A place on a member's card for something that they carry, and the mark that it counts more in a quest.
class CharaListGearItem : public QelComponent
{
public:
    Callback<void()> OnTap, OnPress;

    void SetButton(bool isEnabled);
    Handle<AppButton> GetButton() const { return _button; }

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowItem(bool isFilled, int64_t rarityId);
    void ShowBonus(bool isOn, const std::string& text = {});
    virtual bool IsPressable() const { return true; }

private:
    Handle<SceneObject> _nullOff, _nullOn; // empty and filled
    Handle<AppButton> _button;
    Handle<CommonRarityBase> _base;
    Handle<SceneObject> _nullInfo; // the mark
    Handle<Label> _upText; // how much more
};

class CharaListWeaponItem final : public CharaListGearItem
{
public:
    void Initialize(const Ref<WeaponData>& weapon, const PartyEditQuestInfo* questInfo);

private:
    void Bind(SceneFields& fields) override;
    bool IsPressable() const override { return _isOwned; }

    Handle<WeaponIcon> _weaponIcon;
    bool _isOwned = false; // not a style's own weapon, which stands in for none
};

class CharaListSpiritItem final : public CharaListGearItem
{
public:
    void Initialize(const Ref<SpiritData>& spirit, const PartyEditQuestInfo* questInfo);

private:
    void Bind(SceneFields& fields) override;

    Handle<SpiritIcon> _spiritIcon;
};

class CharaListAccessoryItem final : public CharaListGearItem
{
public:
    void Initialize(const Ref<AccessoryData>& accessory, const PartyEditQuestInfo* questInfo);

private:
    void Bind(SceneFields& fields) override;

    Handle<AccessoryIcon> _accessoryIcon;
};

} // namespace App
