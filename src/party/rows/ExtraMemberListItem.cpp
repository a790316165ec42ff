/*
 * Shows the card of a guest, who can be looked at by a long press but not changed here. Initialize
 * keeps the setting, decides whether the place is empty, and gives the status view a unit made
 * anew by MakeShownUnit.
 */
#include "party/rows/ExtraMemberListItem.hpp"

#include "core/Message.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/user/Clone.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ExtraMemberListItem)

namespace
{

// As strong as guests are shown: with a weapon, without anything else that they carry.
Ref<ClientPartyUnitData> MakeShownUnit(const ClientPartyUnitData& guest)
{
    const auto unit = MakeRef<ClientPartyUnitData>();
    unit->Position = guest.Position;
    unit->UserId = guest.UserId;
    unit->Chara = guest.Chara;
    unit->Style = guest.Style;
    unit->Status = Clone(guest.Status);
    unit->Weapon = guest.Weapon;
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(guest.Style->StyleId);
    // No weapon, or one with id 0, is replaced by the default of the style's category. Without a
    // style row the weapon stays as it came.
    if (style && (!unit->Weapon || unit->Weapon->WeaponId == 0))
        unit->Weapon = CreateDummyDefaultWeaponData(style->WeaponCategoryId);
    unit->UpdateSkillData();
    return unit;
}

} // namespace

void ExtraMemberListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullCharacter, _nullEmpty, _buttonCharacter, _status));
    fields.BindOptional(NAMED(_extraTagText));
}

void ExtraMemberListItem::WhenCreated()
{
    UIUtil::AddListenerLongPress(_buttonCharacter,
        {this, [this]
            {
                if (!IsEmpty() && !_status->IsLoading())
                    _setting.OnPress(this);
            }});
}

void ExtraMemberListItem::Initialize(const Setting& setting)
{
    _setting = setting;
    // A unit without a character or style is dropped from the card's own copy, since MakeShownUnit
    // reads the style without a check.
    if (setting.Unit && (!setting.Unit->Chara || !setting.Unit->Style))
        _setting.Unit = nullptr;
    UIUtil::SetDisplay(_nullCharacter, !IsEmpty());
    UIUtil::SetDisplay(_nullEmpty, IsEmpty());
    if (IsEmpty())
        _status->ClearImage();
    else
        _status->Initialize({.Unit = MakeShownUnit(*_setting.Unit),
            .ParamType = setting.ParamType,
            .QuestInfo = setting.QuestInfo,
            .IsGuest = true});
}

void ExtraMemberListItem::ChangeRescueExtraText()
{
    UIUtil::SetText(_extraTagText, Message::Get(MstMessageTypeEnum::RescuePartyExtraTag));
}

} // namespace App
