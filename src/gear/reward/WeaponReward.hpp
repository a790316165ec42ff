#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "gear/information/WeaponInfoModel.hpp"
#include "kit/cells/MagicStoneAbilityItem.hpp"
#include "kit/cells/WeaponListItem.hpp"
#include "kit/marks/RarityStarList.hpp"
#include "kit/panels/WeaponAbilityItem.hpp"
#include "sns/SnsContents.hpp"
#include "ui/CaptureScreenButton.hpp"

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
        bool IsSkip = false; // of a quest that was skipped
        SnsContents::Data SnsData; // what goes with a picture of it; there is none without
    };

    Routine Play(Setting setting); // nothing without a weapon

private:
    void Bind(SceneFields& fields) override;
    void WhenDestroyed() override { EndModel(); }

    Routine ShowModel(int64_t weaponId);
    void EndModel();
    void ShowFacts(const Setting& setting);
    void ShowRarity(int64_t rarityId);
    Routine PlayGrade(Ref<WeaponData> weapon);
    void ShowAbilities(const WeaponData& weapon);

    Handle<ClipPlayer> _rootAnime; // "Default", "Loop" and "Out"
    Handle<ClipPlayer> _crownAnime, _newAnime; // "Default", "In"
    Handle<ClipPlayer> _gradeAnime; // "In", "InA" and "InS"
    Handle<SceneObject> _objKeycharaMark, _objAbilities;
    Handle<Label> _textWeaponName, _textWeaponCrownName, _textWeaponAtkNum, _textWeaponMaxAtkNum, _textGrade;
    Handle<RarityStarList> _rarityStars;
    std::vector<Handle<SceneObject>> _rarityEffects; // each called by its rarity in two digits
    Handle<ColorContainer> _weaponRarityColors; // by the same numbers
    std::vector<Handle<Image>> _sideImages, _emblemImages; // that take them
    std::vector<Handle<WeaponAbilityItem>> _weaponAbilityItems;
    std::vector<Handle<MagicStoneAbilityItem>> _stoneAbilityItems;
    Handle<Image> _model3DTexture;
    Ref<const Template> _modelStage;
    Handle<TapScreen> _tapScreen;
    Handle<CaptureScreenButton> _captureBtn; // until the player goes on
    Handle<WeaponListItem> _weaponListItem;

    Handle<WeaponInfoModel> _weaponModel;
};

// Whose presence brought a weapon passes by before it is shown: gear/WeaponRewardCutIn.json
class WeaponRewardCutIn final : public QelComponent
{
public:
    Routine Play(int64_t worldLayerId, int64_t styleId);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(
            NAMED(_animRoot, _textSkillName, _textCharaName, _imgStyle, _imgStyleGlow, _imgStyleOutLine, _imgStyleAdd));
    }

    Handle<ClipPlayer> _animRoot; // "Default"
    Handle<Label> _textSkillName, _textCharaName;
    Handle<Image> _imgStyle;
    Handle<Image> _imgStyleGlow, _imgStyleOutLine, _imgStyleAdd; // the same, behind it and over it
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
