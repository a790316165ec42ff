#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/Reply.hpp"
#include "kit/icons/AccessoryIcon.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/icons/SpiritIcon.hpp"
#include "kit/icons/WeaponIcon.hpp"
#include "party/EditedPartys.hpp"

namespace App
{

// Asks before a piece of gear changes hands: what it is, who has it, who would get it.
class EquipCheckDialogContent final : public DialogContent
{
public:
    enum class TargetItemType
    {
        Weapon,
        Spirit,
        Accessory
    };
    struct Setting
    {
        EquipCheckDialogContent::TargetItemType TargetItemType{};
        int64_t TargeItemtIdx = 0; // its unique index
        int64_t EquipStyleId = 0, NextStyleId = 0; // who has it, who would get it; 0: the party itself
        int64_t EquipPartyNo = 0, NextPartyNo = 0; // theirs
    };

    // True as well if nobody would lose it.
    static Reply<bool> Ask(std::shared_ptr<const EditedPartys> partys, GearPiece piece, EditedPartys::Holder next);

    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _message;
    Handle<WeaponIcon> _weaponIcon;
    Handle<SpiritIcon> _spiritIcon;
    Handle<AccessoryIcon> _accessoryIcon;
    Handle<CharacterIcon> _currentCharaIcon, _nextCharaIcon;
    Handle<SceneObject> _currentPartyIcon, _nextPartyIcon; // in place of somebody's
    Handle<Label> _currentPartyName, _nextPartyName;
};

} // namespace App
