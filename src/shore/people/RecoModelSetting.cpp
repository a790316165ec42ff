/*
 * Names the fields of the model viewer's settings and looks them up by style. GetStyle gives the
 * first row for a style, while GetWeapon gives all of its rows, so that one style can place a
 * weapon in each hand.
 */
#include "shore/people/RecoModelSetting.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RecoModelSetting)

void RecoModelSettingCommon::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(DefaultBgName, DefaultBgmId, ShadowDistance, RotateMulti, ZoomRate, ZoomMaleLimit,
        ZoomFemaleLimit, MaleLookPosOffset, FemaleLookPosOffset, MaleFollowPosOffset, FemaleFollowPosOffset));
    fields.BindOptional(NAMED(IgnoreMotionMainTypes, IgnoreMotionMainSudIds, HideUISec));
}

void RecoModelSettingStyle::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(StyleId, WeaponId, BgName, BgmId, LightColor, ZoomLimit, LookPosOffset, FollowPosOffset,
        ModelPosOffset, SpecialCastIdx));
}

void RecoModelSettingWeapon::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(StyleId, Kind, PosOffset, RotateOffset));
}

void RecoModelSetting::Bind(SceneFields& fields) { fields.BindOptional(NAMED(Common, Styles, Weapons)); }

RecoModelSettingStyle RecoModelSetting::GetStyle(int64_t styleId) const
{
    const auto found = std::ranges::find(Styles, styleId, &RecoModelSettingStyle::StyleId);
    // Without a row the id is still filled in, as RecoModelViewer::SetupView looks up the style's
    // record by it; the rest stays zero or empty, which makes the viewer fall back on Common.
    return found == Styles.end() ? RecoModelSettingStyle{.StyleId = styleId} : *found;
}

std::vector<RecoModelSettingWeapon> RecoModelSetting::GetWeapon(int64_t styleId) const
{
    std::vector<RecoModelSettingWeapon> weapons;
    std::ranges::copy_if(
        Weapons, std::back_inserter(weapons), [styleId](const auto& weapon) { return weapon.StyleId == styleId; });
    return weapons;
}

} // namespace App
