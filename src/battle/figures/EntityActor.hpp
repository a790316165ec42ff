#pragma once
#include "battle/BattleNews.hpp"
#include "battle/rules/status/EntityStatus.hpp"
#include "battle/rules/status/Stance.hpp"
#include "core/actor/Actor.hpp"
#include "core/QelComponent.hpp"
#include "engine/camera/VirtualCamera.hpp"
#include "ui/space/MaterialColor.hpp"

#include <deque>

namespace App
{

class CharaShaderAnimation;
struct DamageData;

// Stands on a battle's model: how large it is.
class BattleModelInfo final : public QelComponent
{
public:
    Handle<SceneObject> TransOffset; // what hangs on the figure, and steps aside with it
    float Radius = 0.6f, Height = 2; // metres
    bool AlwaysAnimate = false; // also while nobody sees it

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(TransOffset, Radius, Height, AlwaysAnimate)); }
};

// The figure of a status: whatever stands on a battle's field and can be hit. It listens to what its status tells. The
// battle knows it from its start until its object goes; its status stays.
class EntityActor : public Actor, public Stance
{
public:
    explicit EntityActor(ActorGroup group) : Actor(group) {}

    Ref<EntityStatus> Status; // from its making on
    void SetStatus(const Ref<EntityStatus>& status); // from now on it shows that
    bool IsDead() const { return IsKilled() || !Status || Status->IsDead(); }
    bool IsSpawned() const { return _isSpawned; }

    void ExecAttackData(AttackData& attack) { Status->ExecAttackData(attack); }

    // ---- where it stands, on the ground, and how large it is

    Vector3 GetPosition() const override;
    MstBattleDirectionEnum GetDirection(Vector3 place) const override;
    MstBattleDirectionEnum GetDirection(const EntityActor* attacker) const; // in which it sees somebody
    bool IsDirection(const EntityActor* attacker, MstBattleDirectionEnum direction) const;
    virtual float GetRadius() const { return 0; } // of its collider
    virtual float GetObstacleRadius() const { return 0; }
    float BattleModelRadius() const { return _modelInfo ? _modelInfo->Radius : 1; }
    float BattleModelHeight() const { return _modelInfo ? _modelInfo->Height : 2; }
    float ColliderRadius() const;
    virtual bool TakesRoom() const { return true; } // nobody else appears where it stands
    bool AlwaysAnimate() const { return _modelInfo && _modelInfo->AlwaysAnimate; }

    SceneObject* TransOffset() const; // its own object without a model
    SceneObject* CameraRoot() const { return _cameraRoot; }
    SceneObject* ObjectRoot() const { return _objectRoot; } // is shown and hidden with the model
    SceneObject* TargetTransform() const { return _target; } // what cameras look at; none until it is made
    void InitCameraTargetPoint();

    // ---- what rules ask; only whoever fights has more to say

    virtual EntityActor* LockOnTarget() const { return nullptr; }
    virtual EntityActor* NearestEnemy() const { return nullptr; }
    const EntityStatus* Target() const override { return LockOnTarget() ? LockOnTarget()->Status.get() : nullptr; }
    const EntityStatus* Nearest() const override { return NearestEnemy() ? NearestEnemy()->Status.get() : nullptr; }
    float GetDistanceTo(ActorGroup) const override { return 9'999; }
    float GetMoveDistance() const override { return 0; }
    Ref<const MstSkillRecord> InvokeSkillRecord() const override { return nullptr; }
    int32_t ContinuousSkill() const override { return 0; }
    bool IsSpellComplete() const override { return false; }
    Vector3 SkillCentre() const override { return GetPosition(); }
    bool IsOpenTo(const CombatantView&, MstSkillTargetEnum) const override { return false; }

    // ---- what its status tells

    virtual void WhenAttacked(AttackData&) {} // by a hit, a heal, or whatever else somebody does to it
    virtual void ShowHit(const DamageData&, const AttackData&) {} // effect and sound of each part
    virtual void ShowDoom() {} // it is taken away at once
    void ShowStatusBar(float seconds) const { BattleNews::OnStatusBar(Status.get(), seconds); } // in any case
    virtual void WhenRecovered(const std::vector<MstStatusAilmentEnum>&) {} // gets up
    virtual void WhenBroken() {}
    virtual void SetOffsetEnable(bool) {} // lies down, or stands as it should
    virtual SceneObject* PlayStatusVfx(MstBattleCharaStatusTypeEnum, MstStatusAilmentEnum) { return nullptr; }
    void PlayCommonVfx(MstBattleCommonVfxTypeEnum type); // around it, for a moment

    // ---- numbers and words that float up, one after the other

    void AddFlyText(FlyTextData data);
    Routine WaitForFlyText(); // until the last one has begun

    // ---- how it is seen

    Handle<VirtualCamera> SelectActorCamera; // close to it
    void SetSelectActorCameraActive(bool isActive);
    void SetRendererEnable(bool isEnabled) { _isRequestRendererEnable = isEnabled; } // a wish: others have a say
    void SetHitSignActive(bool isActive); // it stands where the skill will work
    bool IsHitSign() const { return _isHitSign; }
    void SetTargetActive(bool isActive); // the blow is meant for it
    void SetMaterialColor(Colour color) const { _baseColor.SetMaterialColor(color); }
    void SetEmissiveColor(Colour color) const { _emissiveColor.SetMaterialColor(color); }
    void SetRimLightColor(Colour color) const { _rimLightColor.SetMaterialColor(color); }
    void ResetAllMaterialColor() const;
    void SetRimBlinkRed(bool isOn) const; // not while it is broken
    void SetRimBlinkRed() const { SetRimBlinkRed(_isHitSign); }
    void SetRimBlinkYellow(bool isOn) const;
    void SetRimBlinkYellow() const { SetRimBlinkYellow(Status && Status->IsBreak()); }

protected:
    void OnAwake() override;
    void OnStart() override;
    void WhenDestroyed() override;
    virtual void OnDie() {}
    void Die(); // once; the object may stay
    void InitMaterialColor();
    void TakeModel(SceneObject* model); // below it; none is fine
    virtual bool IsRendererWanted() const { return true; }
    bool IsRendererEnabled() const { return _isRendererEnable; }
    virtual void WhenRendererChanged(bool) {}

    Handle<BattleModelInfo> _modelInfo;
    Handle<CharaShaderAnimation> _shaderAnim;
    bool _isRequestRendererEnable = false;

private:
    void AddBody();
    void UpdateRenderer();
    void UpdateFlyText();
    void CreateFlyText(FlyTextData data);
    void FinishFlyText();

    Handle<SceneObject> _cameraRoot, _objectRoot, _target;
    MaterialColor _baseColor, _emissiveColor, _rimLightColor;
    std::deque<FlyTextData> _flyTexts;
    float _flyTextInterval = 0; // seconds since the last one
    int _flyTextCounter = 0; // still floating
    int _numberPlace = 0, _wordPlace = 0; // of the next one, so that none covers another
    bool _isSpawned = false, _isHitSign = false, _isRendererEnable = true;
    bool _hasAppeared = false; // words about it wait until then
};

inline bool IsNullOrDead(const EntityActor* actor) { return !actor || actor->IsDead() || IsNullOrDead(actor->Status); }
inline bool IsAlive(const EntityActor* actor) { return actor && !actor->IsDead() && IsAlive(actor->Status); }

} // namespace App
