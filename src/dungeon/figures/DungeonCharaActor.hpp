#pragma once
#include "art/models/AnimationCallback.hpp"
#include "art/models/CharaMotionAssetData.hpp"
#include "art/models/DungeonPlayerModelInfo.hpp"
#include "core/StateMachine.hpp"
#include "dungeon/figures/DungeonBaseActor.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ground/Collider.hpp"
#include "engine/ground/NavigationAgent.hpp"
#include "engine/space/SpringManager.hpp"
#include "records/master/dungeon.hpp"
#include "ui/space/MaterialColor.hpp"

namespace App
{

// Everybody who walks in a dungeon: the player's leader, those who follow, foes, people in need. A controller moves
// them (IDungeonActorCtrl); an entity keeps both together.
class DungeonCharaActor : public DungeonBaseActor
{
public:
    static constexpr float AnimCrossFadeTime = 0.2f; // seconds

    bool SetupFinished = false; // the model is there; controllers wait for it
    Callback<void()> OnSetup; // it is made up anew: its controller begins anew, too

    // ---- what is seen

    // Below the root, the old model beside it until DestroyReplaceModel(). None without a template.
    SceneObject* CreateModel(const Ref<const Template>& source);
    void DestroyReplaceModel();
    void SetDisplay(bool isShown); // all of it: hidden it does nothing
    void SetDisplayModel(bool isShown);
    bool IsDisplayModel() const;
    SceneObject* GetLookPos() const; // where cameras look
    SceneObject* ModelRoot() const { return _modelRoot; }
    ClipPlayer* SimpleAnim() const { return _simpleAnim; }
    void InitMaterial(); // once the model is there
    void SetMaterialColor(Colour colour) { _baseMaterialColor.SetMaterialColor(colour); }
    void ResetAllMaterialColor() { _baseMaterialColor.ResetMaterialColor(); }
    virtual void Clear(); // it ends

    virtual int64_t GetCharaId() const { return 0; }
    virtual int64_t GetEnemyId() const { return 0; }
    virtual void SetHpGauge(int64_t, float) {}
    virtual void ResetAnim() {}
    virtual void SetIdleAnim() {}
    virtual void SetRunAnim() {}

    // ---- ways. The destination is on the mesh, as near as there is a place.

    struct NavMove
    {
        bool IsQuick = false; // at once
        bool IsDash = false;
    };
    virtual std::optional<Vector3> SetNavMove(Vector3 target, NavMove how); // none when it can't go there
    bool IsNavMove() const;
    virtual void ResetNavMove();
    std::optional<Vector3> GetCurNavMoveDestPos() const { return _curNavMoveDestPos; }
    std::optional<NavigationPath> CalculatePath(Vector3 target) const;
    NavigationAgent* Agent() const { return _agent; }

    // ---- effects, by the rows of MstDungeonCharaCommonVfx

    SceneObject* GetPlayEffect(MstDungeonCharaCommonVfxTypeEnum type) const; // a new one
    SceneObject* CreateEffect(int64_t vfxId, float scale) const;
    Routine PlayEffect(MstDungeonCharaCommonVfxTypeEnum type, bool isForce); // one of a type at a time, unless forced

    // After the cameras have moved: the place for signs over heads.
    static void AddCameraLateUpdate(const Callback<void()>& update);
    static void RemoveCameraLateUpdate(const Callback<void()>& update);

protected:
    enum class State
    {
        Init, // nobody yet, or nobody who can be shown
        Load,
        Execute
    };

    using DungeonBaseActor::DungeonBaseActor;
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    virtual Routine UpdateLoad() = 0; // once it was said who comes; ends in Execute
    virtual Routine UpdateExecute() = 0;

    // Takes the new model's player and events, and gives it these motions; the pool has them.
    void TakeModel(SceneObject* model, const ActorModelUtil::MotionPaths& motions, SceneObject* offset);
    void PlayMotion(MstMotionMainTypeEnum type, int64_t subId = 0); // the first one of the type, unless it has that one
    void RestartMotion(MstMotionMainTypeEnum type, int64_t subId = 0);
    void SetMotionSpeed(MstMotionMainTypeEnum type, float speed);
    std::string FindMotion(MstMotionMainTypeEnum type, int64_t subId = 0) const; // its clip; empty without
    void Place(Vector3 position, Quaternion rotation); // on the mesh, when there is one near
    void SetWalkable(bool isWalkable); // and touchable
    void FollowGround(); // scarves don't hang into it
    static Ref<const Template> GetCommonVfx(MstDungeonCharaCommonVfxTypeEnum type);

    // One of the crew, in this coat and with this weapon. Whoever was seen before is, until all of it is there.
    Routine LoadStyleModel(int64_t styleId, int64_t weaponId);
    virtual void PrepareEvents(AnimationCallback&) const {} // of its motions
    static float GetDashAnimSpeed(const Ref<const MstDungeonPlayerParamRecord>& params, bool isDash);

    StateMachine<State> _stateMachine{State::Init};
    Handle<SceneObject> _modelRoot, _replaceRoot, _lookPos;
    Handle<ClipPlayer> _simpleAnim;
    Handle<AnimationCallback> _animCallback;
    Handle<SpringManager> _springMng;
    Handle<DungeonPlayerModelInfo> _modelInfo;
    Handle<NavigationAgent> _agent;
    Handle<Collider> _collider;
    CharaMotionAssetData _motionAsset;
    std::optional<Vector3> _curNavMoveDestPos;

private:
    struct CharaEffect
    {
        Handle<SceneObject> Object;
        MstDungeonCharaCommonVfxTypeEnum Type{};
    };
    std::vector<CharaEffect> _effectList;
    MaterialColor _baseMaterialColor;
};

} // namespace App
