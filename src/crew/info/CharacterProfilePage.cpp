/*
 * Fills the labels of the profile page from one style record. Name, origin, species and gender go
 * through lookups that start from the record; the rest are text fields taken straight from it.
 * Without a record, the name and these text fields are emptied, so nothing of the person shown
 * before stays in them.
 */
#include "crew/info/CharacterProfilePage.hpp"

#include "crew/MemberName.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "records/Lookups.hpp"
#include "records/master/chara.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharacterProfilePage)

void CharacterProfilePage::Show(const MstPlayerStyleRecord* style)
{
    const auto& master = Master();
    // Takes a pointer to a member, so that one check for a missing style serves eight labels.
    const auto show = [style](Label* label, const Text MstPlayerStyleRecord::* field)
    { UIUtil::SetText(label, style ? style->*field : Text("")); };
    UIUtil::SetText(_name, style ? GetMemberName(style->CharaId, Hub()->GetUserId()) : "");
    UIUtil::SetText(_origin, FieldOf(GetOriginId(style, master), &MstPlayerOriginRecord::DisplayName));
    UIUtil::SetText(_species, FieldOf(GetSpeciesId(style, master), &MstSpeciesRecord::DisplayName));
    UIUtil::SetText(_gender, FieldOf(GetGenderId(style, master), &MstGenderRecord::Name));
    show(_height, &MstPlayerStyleRecord::Height);
    show(_weight, &MstPlayerStyleRecord::Weight);
    show(_hobby, &MstPlayerStyleRecord::Hobby);
    show(_favorite, &MstPlayerStyleRecord::Favorite);
    // Label and field differ in name from here on: _hate takes WeakPoint, _description takes
    // Profile.
    show(_hate, &MstPlayerStyleRecord::WeakPoint);
    show(_voice, &MstPlayerStyleRecord::VoiceActor);
    show(_greeting, &MstPlayerStyleRecord::GreetingMessage);
    show(_description, &MstPlayerStyleRecord::Profile);
}

void CharacterProfilePage::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_name, _origin, _species, _gender, _height, _weight, _hobby, _favorite, _hate, _voice, _greeting,
        _description));
}

} // namespace App
