#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/common.hpp"
#include "records/master/model.hpp"

#include <vector>

namespace App
{

// What counts for everybody who is looked at.
struct RecoModelSettingCommon
{
    std::string DefaultBgName = "RecollectionBg0"; // the scene around them
    int64_t DefaultBgmId = 109;
    float ShadowDistance = 8;
    float RotateMulti = 1; // degrees a frame, with the stick pushed all the way
    float ZoomRate = 50; // frames for a metre
    Vector2 ZoomMaleLimit{0.3f, -2}, ZoomFemaleLimit{0.3f, -2}; // nearest and farthest, in metres
    Vector3 MaleLookPosOffset{0, 0.35f, 0}, FemaleLookPosOffset{0, 0.25f, 0};
    Vector3 MaleFollowPosOffset, FemaleFollowPosOffset;
    std::vector<MstMotionMainTypeEnum> IgnoreMotionMainTypes; // nothing to be looked at
    std::vector<int64_t> IgnoreMotionMainSudIds;
    float HideUISec = 5; // until the buttons are seen again

    void Bind(SceneFields& fields);
};

// What is different for one coat; whatever is empty or zero isn't.
struct RecoModelSettingStyle
{
    int64_t StyleId = 0;
    int64_t WeaponId = 0;
    std::string BgName;
    int64_t BgmId = 0;
    Colour LightColor{0, 0, 0, 0};
    Vector2 ZoomLimit;
    Vector3 LookPosOffset, FollowPosOffset, ModelPosOffset;
    int SpecialCastIdx = 0; // who of those around likes that coat

    void Bind(SceneFields& fields);
};

// How a coat's weapon lies in a hand.
struct RecoModelSettingWeapon
{
    enum class WeaponKind
    {
        Left,
        Right
    };
    int64_t StyleId = 0;
    WeaponKind Kind{};
    Vector3 PosOffset, RotateOffset;

    void Bind(SceneFields& fields);
};

// How people are looked at on the Quiet Shore: reco/ModelSetting.json
class RecoModelSetting final : public QelComponent
{
public:
    RecoModelSettingCommon Common;

    RecoModelSettingStyle GetStyle(int64_t styleId) const; // an empty one when there is nothing to tell
    std::vector<RecoModelSettingWeapon> GetWeapon(int64_t styleId) const;

private:
    void Bind(SceneFields& fields) override;

    std::vector<RecoModelSettingStyle> Styles;
    std::vector<RecoModelSettingWeapon> Weapons;
};

} // namespace App

ENUM_MEMBERS(App::RecoModelSettingWeapon::WeaponKind, {"Left", 0}, {"Right", 1});
