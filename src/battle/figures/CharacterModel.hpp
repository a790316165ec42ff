#pragma once
#include "art/models/AnimationCallback.hpp"
#include "art/models/CharaMotionAssetData.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// What is seen of somebody who fights: a model out of the pool, and how it moves. Motions go by names; a motion that is
// missing has none, and takes no time.
class CharacterModel final : public Tracked
{
public:
    static constexpr float CrossFade = 0.05f; // seconds from one motion of a skill to the next

    // Both as ObjectPoolManager has them; none without a template.
    SceneObject* Create(
        SceneObject* figure, const Ref<const Template>& source, const ActorModelUtil::MotionPaths& motions);

    bool IsSeen() const { return _player != nullptr; }
    SceneObject* Object() const { return _player ? _player->GetSceneObject() : nullptr; }
    const Handle<AnimationCallback>& Events() const { return _events; }

    // ---- names

    std::string GetAnimStateName(MstMotionMainTypeEnum type) const;
    std::string GetAnimStateName(MstMotionStyleTypeEnum type) const;
    std::string GetAnimStateName(const MstSkillRecord& skill, int32_t index) const; // when it is used again and again
    std::vector<std::string> GetAnimStateNameList(const MstSkillRecord& skill) const;

    // ---- motions

    void SetOverDriveMotion(const Ref<const Clip>& clip); // of its own; none: it moves like any other skill

    const ClipPlayer::State* Find(std::string_view motion) const { return _player ? _player->Find(motion) : nullptr; }
    bool IsPlaying(std::string_view motion) const { return _player && !_player->IsFinished(motion); } // not at its end
    void Play(std::string_view motion, float fadeSeconds); // one that plays already goes on
    void Play(MstMotionMainTypeEnum type, float fadeSeconds) { Play(GetAnimStateName(type), fadeSeconds); }
    void PlayIdle(float fadeSeconds); // from any moment on, so that nobody breathes in step
    void Restart(std::string_view motion, float fadeSeconds);
    void SetSpeed(std::string_view motion, float speed);
    Routine PlayToEnd(MstMotionMainTypeEnum type, float fadeSeconds);

private:
    Handle<ClipPlayer> _player;
    Handle<AnimationCallback> _events;
    CharaMotionAssetData _motions;
};

} // namespace App
