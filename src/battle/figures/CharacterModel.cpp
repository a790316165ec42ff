#include "battle/figures/CharacterModel.hpp"

#include "records/master/skill.hpp"

namespace App
{

namespace
{

std::string NameClip(const ActorModelUtil::MotionPathData& motion)
{
    return (motion.Group == ActorModelUtil::MotionGroup::Main ? "main" : "extra") + std::to_string(motion.SubId);
}

} // namespace

SceneObject* CharacterModel::Create(
    SceneObject* figure, const Ref<const Template>& source, const ActorModelUtil::MotionPaths& motions)
{
    if (!source)
        return nullptr;
    SceneObject* model = Instantiate(source, figure);
    _player = model->GetInChildren<ClipPlayer>(true);
    _events = model->Get<AnimationCallback>();
    if (_events)
        _events->SetSelfObj(figure, model, nullptr);
    _motions.AddLoaded(motions);
    if (_player)
        for (const auto& some : {_motions.GetMains(), _motions.GetExtras()})
            for (const auto& motion : some)
                _player->AddClip(NameClip(motion), motion.AnimClip);
    return model;
}

void CharacterModel::Play(MstMotionMainTypeEnum type, float fadeSeconds)
{
    if (const auto motion = _player ? _motions.GetMainFirst(type) : std::nullopt)
        _player->CrossFade(NameClip(*motion), fadeSeconds);
}

Routine CharacterModel::PlayToEnd(MstMotionMainTypeEnum type)
{
    const auto motion = _player ? _motions.GetMainFirst(type) : std::nullopt;
    if (!motion)
        co_return;
    const Handle<ClipPlayer> player = _player;
    const std::string clip = NameClip(*motion);
    player->Restart(clip, CrossFade);
    while (player && !player->IsFinished(clip))
        co_yield Frame();
}

bool CharacterModel::PlaySkill(const MstSkillRecord& skill, int32_t index)
{
    const auto motions = _motions.GetExtras(skill.MotionExtraCategoryId);
    if (!_player || motions.empty())
        return false;
    _skill = NameClip(motions[std::min(size_t(index), motions.size() - 1)]);
    if (_events)
        _events->SetSkillTag(skill.Id);
    _player->Restart(_skill, CrossFade);
    return true;
}

} // namespace App
