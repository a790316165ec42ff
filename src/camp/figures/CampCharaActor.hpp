/*
 * Declares the actor for one crew member, with a talk icon and a cooking icon kept in separate
 * handles. Setup takes the ids and the place together in a SetupData, and GetCharaId and
 * GetStyleId answer from that stored copy. Load is a Routine, so callers have IsSetupFinished to
 * ask whether setup is over.
 */
#pragma once
#include "art/models/CharaMotionAssetData.hpp"
#include "art/models/CharaShaderAnimation.hpp"
#include "camp/figures/CampBaseActor.hpp"
#include "camp/icons/CampCookingIcon.hpp"
#include "camp/icons/CampTalkIcon.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ground/Collider.hpp"

namespace App
{

// One of the crew at the fire, standing or sitting: camp/CharaActor.json
class CampCharaActor final : public CampBaseActor
{
public:
    static constexpr float AnimCrossFadeTime = 0.2f; // seconds

    struct SetupData
    {
        int64_t CharaId = 0, StyleId = 0;
        // The App:: is needed: the member has the same name as its type, and inside the struct the
        // plain name would mean the member.
        Handle<App::CampFieldPosition> CampFieldPosition;
    };

    CampCharaActor() : CampBaseActor(ActorGroup::Player) {}

    void Setup(SetupData setupData);
    bool IsSetupFinished() const { return _setupFinished; } // also when there is no model to be had

    int64_t GetCharaId() const { return _setupData.CharaId; }
    int64_t GetStyleId() const { return _setupData.StyleId; }
    MstCampFieldPositionEnum GetFieldPos() const override;
    // Code that knows only the base class gets the talk icon here; the cooking icon has to be
    // asked for through GetCookingIcon.
    Handle<CampIconBase> GetIcon() const override { return _talkIcon; }
    Handle<CampCookingIcon> GetCookingIcon() const { return _cookingIcon; }
    void SetIcon(const Handle<CampTalkIcon>& talkIcon);
    void SetCookingIcon(const Handle<CampCookingIcon>& cookingIcon); // none takes it away
    void SetDisplay(bool onOff) override;
    void SetCharaBlink(bool onOff, Colour colour);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_modelRoot)); }
    void OnAwake() override;
    void WhenEnabled() override;
    void WhenDestroyed() override;

    MstMotionActTypeEnum GetActType() const;
    Routine Load();
    void TakeModel(const Handle<SceneObject>& model, const ActorModelUtil::MotionPaths& motions);
    void SetAnim();
    void FollowHead(CampIconBase* icon) const;

    Handle<SceneObject> _modelRoot, _head;
    Handle<CharaShaderAnimation> _shaderAnim;
    Handle<ClipPlayer> _anim;
    Handle<Collider> _collider;
    Handle<CampTalkIcon> _talkIcon;
    Handle<CampCookingIcon> _cookingIcon;
    SetupData _setupData;
    std::string _stanceClip; // empty without one
    // Tells that setup has ended, not that a model exists.
    bool _setupFinished = false;
};

} // namespace App
