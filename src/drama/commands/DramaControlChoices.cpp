#include "audio/AudioManager.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaChoices.hpp"

namespace App
{

// Waits for an answer, and remembers it: by its flag, in the log, and for the ways that follow.
class DramaControlChoices final : public IDramaControl
{
    using ItemType = DramaCommandChoices::ItemType;
    static constexpr float AnimationTime = 0.1f; // seconds

    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        _command = command->Choices;
        operation.AddSyncOperation(WaitFlagNone, command, Ask(command->Choices, forceSkip));
    }

    Routine Ask(Ref<const DramaCommandChoices> choices, bool forceSkip)
    {
        const auto drama = DramaSystem::Instance();
        const auto panel = drama ? drama->DramaChoices() : nullptr;
        if (!panel || !choices)
            co_return;
        ItemType answer = ItemType::Item00;
        if (!forceSkip && !choices->Items.empty())
        {
            drama->SetActiveTapObject(false); // taps reach only the answers
            panel->SetChoices(choices);
            AudioManager::PlayDucking();
            co_yield panel->Show(AnimationTime);
            while ((answer = panel->GetSelectedItem()) == ItemType::None)
                co_yield Frame{};
            co_yield panel->Hide(AnimationTime);
        }
        Apply(answer);
    }

    bool IsSkipEnable() const override { return true; }
    Routine Skip(bool) override
    {
        if (_command)
            Apply(ItemType::Item00);
        co_return;
    }

    void Apply(ItemType item)
    {
        const auto drama = DramaSystem::Instance();
        const auto manager = DramaManager::Instance();
        drama->SetActiveTapObject(true);
        AudioManager::StopDucking(0);
        if (const auto answer = GetChoice(_command, item))
        {
            for (const auto& other : _command->Items) // one may be left from the last reading
                manager->ForgetDramaFlag(other->DramaFlagId);
            if (answer->DramaFlagId)
                manager->SetDramaFlag(answer->DramaFlagId);
            if (answer->ReadId > 0)
                manager->AddChoiceItemReadId(answer->ReadId);
            drama->GetDramaLogger().AddChoiceLog(answer->Message);
        }
        drama->SetLastChoiceItem(item);
        drama->DramaChoices()->Clean();
        _command = nullptr;
    }

    Ref<const DramaCommandChoices> _command; // until there is an answer
};

DRAMA_COMMAND(Choices, DramaControlChoices)

} // namespace App
