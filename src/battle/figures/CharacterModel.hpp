#pragma once
#include "art/models/AnimationCallback.hpp"
#include "art/models/CharaMotionAssetData.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// What is seen of somebody who fights: a model out of the pool, and how it moves. Who has none takes no time for any
// motion.
class CharacterModel final : public Tracked
{
public:
    static constexpr float CrossFade = 0.05f; // seconds from one motion to the next

    // Both as ObjectPoolManager has them; none without a template.
    SceneObject* Create(
        SceneObject* figure, const Ref<const Template>& source, const ActorModelUtil::MotionPaths& motions);

    bool IsSeen() const { return _player != nullptr; }
    SceneObject* Object() const { return _player ? _player->GetSceneObject() : nullptr; }
    const Handle<AnimationCallback>& Events() const { return _events; }

    void Play(MstMotionMainTypeEnum type, float fadeSeconds = CrossFade);
    Routine PlayToEnd(MstMotionMainTypeEnum type);
    // Whether the skill has a motion: the one of `index`, when it is used several times in a row.
    bool PlaySkill(const MstSkillRecord& skill, int32_t index);
    bool IsPlayingSkill() const { return _player && !_player->IsFinished(_skill); }

private:
    Handle<ClipPlayer> _player;
    Handle<AnimationCallback> _events;
    CharaMotionAssetData _motions;
    std::string _skill; // its clip
};

} // namespace App
