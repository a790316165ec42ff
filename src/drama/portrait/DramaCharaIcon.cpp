/*
 * Keeps the two portraits of a simple talk and greys out whoever is not speaking. A command fills
 * one place and builds a new body when the place is empty or holds another body id. A new command
 * or a change of speaker then goes over both places and sets their colours anew.
 */
#include "drama/portrait/DramaCharaIcon.hpp"

#include "drama/player/DramaSystem.hpp"
#include "drama/portrait/DramaFaceVariant.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCharaIcon)

void DramaCharaIcon::SetDramaChara(const Ref<const DramaCommandCharaIcon>& command)
{
    const auto place = size_t(command->Position);
    const auto body = Resource.Get(command->BodyId);
    if (place >= _infos.size() || place >= _position.size() || !_position[place] || !body)
        return;
    CharaInfo& info = _infos[place];
    // A body that already stands there is kept with its face, and just the TalkState is taken from
    // the command.
    if (!info.BodyObj || info.BodyId != command->BodyId)
    {
        ClearChara(command->Position);
        info = {.CharaId = command->CharaId, .BodyId = command->BodyId, .BodyObj = Instantiate(body, _position[place])};
        info.AnimComponent = info.BodyObj->Get<DramaCharaAnimation>();
        if (info.AnimComponent)
            info.AnimComponent->Setup(command->FaceId);
        if (const auto faces = DramaSystem::Instance()->DramaFaceVariant())
            faces->AddFace(info.AnimComponent, command->FaceId);
    }
    info.TalkState = command->TalkState;
    ApplyTalkColors(_currentTalkCharId);
}

const DramaCharaIcon::CharaInfo* DramaCharaIcon::Find(PositionType position) const
{
    return size_t(position) < _infos.size() && _infos[size_t(position)].BodyObj ? &_infos[size_t(position)] : nullptr;
}

Handle<DramaCharaAnimation> DramaCharaIcon::GetPortrait(PositionType position) const
{
    const CharaInfo* info = Find(position);
    return info ? info->AnimComponent : nullptr;
}

int64_t DramaCharaIcon::GetBodyId(PositionType position) const
{
    const CharaInfo* info = Find(position);
    return info ? info->BodyId : 0;
}

void DramaCharaIcon::ClearChara(PositionType position)
{
    if (size_t(position) >= _infos.size())
        return;
    // The place is emptied before its body is destroyed, and clearing an empty place does nothing.
    if (const auto info = std::exchange(_infos[size_t(position)], {}); info.BodyObj)
        info.BodyObj->Destroy();
}

void DramaCharaIcon::SetCurrentTalkCharId(int64_t charaId)
{
    if (std::exchange(_currentTalkCharId, charaId) != charaId)
        ApplyTalkColors(charaId);
}

// The setting for automatic activation outranks what the commands said. Otherwise Active is lit,
// and Auto is lit if the person is the speaker: with speaker 7, person 7 is lit and person 9
// greyed, both being Auto.
void DramaCharaIcon::ApplyTalkColors(int64_t speakerId) const
{
    const auto drama = DramaSystem::Instance();
    const bool isAuto = drama && drama->GetSetting() && drama->GetSetting()->AutoTalkCharaActivation();
    for (const CharaInfo& info : _infos)
    {
        if (!info.AnimComponent)
            continue;
        const TalkStateType state = isAuto ? TalkStateType::Auto : info.TalkState;
        if (state == TalkStateType::Active || (state == TalkStateType::Auto && info.CharaId == speakerId))
            info.AnimComponent->ResetColor(true);
        else
            info.AnimComponent->OverrideColor(_talkGrayOutColor);
    }
}

Routine DramaCharaIcon::ForceHide(bool)
{
    Clean();
    co_return;
}

void DramaCharaIcon::Clean()
{
    ClearChara(PositionType::Left);
    ClearChara(PositionType::Right);
}

} // namespace App
