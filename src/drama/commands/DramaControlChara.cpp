#include "drama/player/DramaSystem.hpp"
#include "drama/portrait/DramaChara.hpp"

namespace App
{

// Somebody comes, goes, moves or looks different.
class DramaControlChara final : public IDramaControl, public IDramaControlAsync
{
    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitCommandFlags::Chara, command, Control(command->Chara, forceSkip));
    }
    void UpdateCommandAsync(
        Ref<const DramaCommandData> command, IDramaAsyncOperation& operation, bool forceSkip) override
    {
        operation.AddAsyncOperation(WaitCommandFlags::Chara, command, Control(command->Chara, forceSkip));
    }
    bool IsSkipEnable() const override { return true; }

    Routine Control(Ref<const DramaCommandChara> chara, bool forceSkip)
    {
        using ControlType = DramaCommandChara::ControlType;
        using OptionType = DramaCommandChara::ControlOptionType;

        const auto drama = DramaSystem::Instance();
        const auto stage = drama ? drama->DramaChara() : nullptr;
        if (!stage || !chara)
            co_return;
        const auto last = stage->GetCharacter(chara->Layer, chara->Position);
        if (last && !last->IsSameBody(chara->BodyId))
        {
            co_yield last->ControlVisibility(false, !forceSkip, OptionType::None, 0);
            stage->ClearChara(chara->Layer, chara->Position);
        }
        stage->SetDramaChara(chara);
        const auto person = stage->GetCharacter(chara->Layer, chara->Position);
        if (!person)
            co_return;
        if (chara->FaceId)
            co_yield person->ChangeFace(chara->FaceId, !forceSkip);

        const OptionType option = forceSkip ? OptionType::None : chara->ControlOption;
        const float duration = forceSkip ? 0 : chara->Duration;
        const bool useFade = !forceSkip && chara->Anime == DramaCommandChara::AnimationType::Fade;
        switch (person ? chara->Control : ControlType::None)
        {
        case ControlType::Effect: co_yield person->ControlEffect(option, duration); break;
        case ControlType::In: co_yield person->ControlVisibility(true, useFade, option, duration); break;
        case ControlType::Out:
            co_yield person->ControlVisibility(false, useFade, option, duration);
            if (person)
                stage->ClearChara(chara->Layer, chara->Position);
            co_return;
        default: co_return;
        }
        if (person)
            co_yield person->ControlAdditionalEffect(chara->AdditionalEffect, forceSkip);
    }
};

DRAMA_COMMAND(Chara, DramaControlChara)

} // namespace App
