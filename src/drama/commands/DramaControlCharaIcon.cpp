#include "drama/player/DramaSystem.hpp"
#include "drama/portrait/DramaCharaIcon.hpp"
#include "drama/portrait/DramaFaceVariant.hpp"

namespace App
{

// Somebody of a simple talk comes, goes or looks different.
class DramaControlCharaIcon final : public IDramaControl
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Control(command->CharaIcon, forceSkip));
    }
    bool IsSkipEnable() const override { return true; }

    Routine Control(Ref<const DramaCommandCharaIcon> command, bool forceSkip)
    {
        using ControlType = DramaCommandCharaIcon::ControlType;

        const auto drama = DramaSystem::Instance();
        const auto icons = drama ? drama->DramaCharaIcon() : nullptr;
        if (!icons || !command)
            co_return;
        const int64_t lastBodyId = icons->GetBodyId(command->Position);
        if (lastBodyId && lastBodyId != command->BodyId)
        {
            co_yield SetVisible(icons->GetPortrait(command->Position), false, !forceSkip, 0);
            icons->ClearChara(command->Position);
        }
        icons->SetDramaChara(command);
        const auto portrait = icons->GetPortrait(command->Position);
        if (portrait && command->FaceId)
        {
            if (const auto faces = drama->DramaFaceVariant())
                faces->AddFace(portrait, command->FaceId);
            co_yield portrait->ChangeFace(command->FaceId, forceSkip ? 0 : DramaCharaAnimation::FaceChangeDuration);
        }
        if (command->Control == ControlType::None)
            co_return;
        const bool useFade = !forceSkip && command->Anime == DramaCommandCharaIcon::AnimationType::Fade;
        co_yield SetVisible(portrait, command->Control == ControlType::In, useFade, command->Duration);
        if (command->Control == ControlType::Out)
            icons->ClearChara(command->Position);
    }

    static Routine SetVisible(Handle<DramaCharaAnimation> portrait, bool isVisible, bool useFade, float duration)
    {
        if (portrait && useFade)
            co_yield portrait->StartFade(isVisible, duration, 0);
        else if (portrait)
            portrait->SetVisible(isVisible);
    }
};

DRAMA_COMMAND(CharaIcon, DramaControlCharaIcon)

} // namespace App
