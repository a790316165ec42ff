#pragma once
#include "art/models/AnimationCallback.hpp"
#include "art/models/CharaMotionAssetData.hpp"
#include "engine/camera/CameraRig.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// How figures come out of the bundles: a coat takes its weapon and tries all its skills on a foe, again and again. The
// events of the motions throw paper, make sounds and tell of the hits.
class Bout final : public Component
{
private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override { Run(Fight()); }

    Routine Fight();
    Routine Load();
    Routine Strike(Ref<const MstSkillRecord> skill);
    void OnHit(const ClipEvent& event, const AnimEvent::HitData& hit);

    int64_t _styleId = 0, _enemyId = 0;
    std::vector<int64_t> _skillIds;
    Handle<SceneObject> _fighter, _foe; // where they stand
    Handle<CameraRig> _rig;

    CharaMotionAssetData _motions;
    Handle<ClipPlayer> _fighterPlayer, _foePlayer;
    Handle<AnimationCallback> _events;
};

} // namespace App
