#include "gear/reward/WeaponReward.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponReward)
HOVRA_COMPONENT(WeaponRewardCutIn)

void WeaponReward::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animation, _weaponIcon, _rarity, _name, _grade, _new, _bonus, _tapScreen));
}

Routine WeaponReward::Play(Setting setting)
{
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    const auto& weapon = setting.Weapon;
    GetSceneObject()->SetActive(true);
    _weaponIcon->Initialize(weapon->WeaponId);
    _rarity->Initialize(weapon);
    UIUtil::SetText(_name, GetDisplayName(master.Get<MstWeaponRecord>(), weapon->WeaponId));
    UIUtil::SetText(
        _grade, FieldOf(master.Get<MstWeaponGradeRecord>().Get(weapon->Grade), &MstWeaponGradeRecord::DisplayName));
    UIUtil::SetDisplay(_new, setting.IsNew);
    UIUtil::SetDisplay(_bonus, setting.IsKeycharaBonus);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Get_Item);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    GetSceneObject()->SetActive(false);
}

Routine WeaponRewardCutIn::Play(int64_t styleId)
{
    SpriteManager::SetStyleKneeUp(_image, styleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
}

} // namespace App
