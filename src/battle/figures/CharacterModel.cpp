/*
 * Creates a fighter's model from a template and plays its motions by name. Create registers the
 * loaded clips with the player under names built from group and id, and the name getters build the
 * same names again from master data, so both sides must go through NameClip. The overdrive clip is
 * the exception: it has a fixed name and is added or removed separately. The playing methods look
 * a name up first and do nothing if the player does not know it.
 */
#include "battle/figures/CharacterModel.hpp"

#include "records/master/skill.hpp"

#include <random>

namespace App
{

namespace
{

constexpr std::string_view OverDriveStateName = "overdrive";

std::string NameClip(const ActorModelUtil::MotionPathData& motion)
{
    using enum ActorModelUtil::MotionGroup;
    // The prefix keeps equal ids of different groups apart: SubId 3 is "main3" in Main but
    // "common3" in Common.
    const char* prefix = motion.Group == Main ? "main"
        : motion.Group == Style               ? "style"
        : motion.Group == Common              ? "common"
                                              : "extra";
    return prefix + std::to_string(motion.SubId);
}

std::string NameClip(const std::optional<CharaMotionAssetData::Asset>& motion)
{
    return motion ? NameClip(*motion) : std::string();
}

} // namespace

SceneObject* CharacterModel::Create(
    SceneObject* figure, const Ref<const Template>& source, const ActorModelUtil::MotionPaths& motions)
{
    // Without a template the members keep what they held before.
    if (!source)
        return nullptr;
    SceneObject* model = Instantiate(source, figure);
    _player = model->GetInChildren<ClipPlayer>(true);
    _events = model->GetInChildren<AnimationCallback>(true);
    _motions.AddLoaded(motions);
    if (_player)
        for (const auto& some :
            {_motions.GetMains(), _motions.GetStyles(), _motions.GetExtras(), _motions.GetCommons()})
            for (const auto& motion : some)
                _player->AddClip(NameClip(motion), motion.AnimClip);
    return model;
}

// ---- names

std::string CharacterModel::GetAnimStateName(MstMotionMainTypeEnum type) const
{
    return NameClip(_motions.GetMainFirst(type));
}

std::string CharacterModel::GetAnimStateName(MstMotionStyleTypeEnum type) const
{
    return NameClip(_motions.GetStyleFirst(type));
}

std::string CharacterModel::GetAnimStateName(const MstSkillRecord& skill, int32_t index) const
{
    // With three extra motions, index 2 gives the third name and index 3 an empty one, as does a
    // negative index. For a skill with a common motion any index is turned into 0.
    const auto names = GetAnimStateNameList(skill);
    if (skill.MotionPlayerCommon > 0)
        index = 0; // everybody's motion serves however often it comes in a row
    return index >= 0 && size_t(index) < names.size() ? names[size_t(index)] : std::string();
}

// Overdrive that has no motion of its own moves like any other skill.
std::vector<std::string> CharacterModel::GetAnimStateNameList(const MstSkillRecord& skill) const
{
    // Overdrive is tested first, so its own clip wins over a common motion that the skill may name
    // as well.
    if (skill.TriggerType == MstSkillTriggerTypeEnum::OverDrive && Find(OverDriveStateName))
        return {std::string(OverDriveStateName)};
    if (skill.MotionPlayerCommon > 0)
        return {NameClip(_motions.GetCommonFirst(skill.MotionPlayerCommon))};
    std::vector<std::string> names;
    for (const auto& motion : _motions.GetExtras(skill.MotionExtraCategoryId))
        names.push_back(NameClip(motion));
    return names;
}

// ---- motions

void CharacterModel::SetOverDriveMotion(const Ref<const Clip>& clip)
{
    if (_player && clip)
        _player->AddClip(std::string(OverDriveStateName), clip);
    else if (Find(OverDriveStateName))
        _player->RemoveClip(OverDriveStateName);
}

void CharacterModel::Play(std::string_view motion, float fadeSeconds)
{
    if (Find(motion))
        _player->CrossFade(motion, fadeSeconds);
}

void CharacterModel::PlayIdle(float fadeSeconds)
{
    // One generator serves all models. Made anew in each call it would start from its default seed
    // and give everybody the same moment.
    static std::minstd_rand Breath; // for looks alone: no lottery knows of it
    const std::string idle = GetAnimStateName(MstMotionMainTypeEnum::Idle);
    const auto* state = Find(idle);
    if (!state || state->IsPlaying)
        return;
    Restart(idle, fadeSeconds);
    // The time is set after Restart, since restarting begins the clip anew; a draw of 0.5 starts
    // it halfway through.
    _player->SetNormalizedTime(idle, std::uniform_real_distribution(0.0f, 1.0f)(Breath));
}

void CharacterModel::Restart(std::string_view motion, float fadeSeconds)
{
    if (Find(motion))
        _player->Restart(motion, fadeSeconds);
}

void CharacterModel::SetSpeed(std::string_view motion, float speed)
{
    if (Find(motion))
        _player->SetSpeed(motion, speed);
}

Routine CharacterModel::PlayToEnd(MstMotionMainTypeEnum type, float fadeSeconds)
{
    // The name is kept in the coroutine's own frame because the calls below take only views of it,
    // across many frames.
    const std::string motion = GetAnimStateName(type);
    Restart(motion, fadeSeconds);
    while (IsPlaying(motion))
        co_yield Frame();
}

} // namespace App
