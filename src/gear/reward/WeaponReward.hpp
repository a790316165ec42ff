#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/icons/WeaponIcon.hpp"
#include "kit/marks/RarityStarList.hpp"

namespace App
{

// A notable weapon fills the screen until the player taps: gear/WeaponReward.json
class WeaponReward final : public QelComponent
{
public:
    struct Setting
    {
        Ref<WeaponData> Weapon;
        bool IsNew = false;
        bool IsKeycharaBonus = false; // somebody's presence brought it
    };

    Routine Play(Setting setting);

private:
    void Bind(SceneFields& fields) override;

    Handle<ClipPlayer> _animation; // "Default", "Out"
    Handle<WeaponIcon> _weaponIcon;
    Handle<RarityStarList> _rarity;
    Handle<Label> _name, _grade;
    Handle<SceneObject> _new, _bonus;
    Handle<TapScreen> _tapScreen;
};

// Whose presence brought a weapon passes by before it is shown: gear/WeaponRewardCutIn.json
class WeaponRewardCutIn final : public QelComponent
{
public:
    Routine Play(int64_t styleId);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation, _image)); }

    Handle<ClipPlayer> _animation; // "Default"
    Handle<Image> _image;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
