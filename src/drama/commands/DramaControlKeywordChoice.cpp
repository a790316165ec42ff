/*
 * Asks for a keyword and leaves the answer in the system as the last choice item. Before the panel
 * opens, the first word with a keyword is reserved as the answer for a skip. A tap on the panel, a
 * forced skip and Skip all end in Apply, which logs the word, stores the answer and clears both
 * the reservation and _command.
 */
#include "drama/player/DramaSystem.hpp"

#include <algorithm>

namespace App
{

// The player answers with a word out of the book; the ways that follow know which. Who skips takes the first one.
class DramaControlKeywordChoice final : public IDramaControl
{
    using ItemType = DramaCommandChoices::ItemType;

    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        operation.AddSyncOperation(WaitFlagNone, command, Ask(command, forceSkip));
    }

    Routine Ask(Ref<const DramaCommandData> command, bool forceSkip)
    {
        const Handle<DramaSystem> drama = DramaSystem::Instance();
        if (!drama || !command->KeywordChoice)
            co_return;
        _command = command->KeywordChoice;
        const auto words = drama->GetKeywordParameters(command);
        const auto first = std::ranges::find_if(words, &DramaKeywordChoice::KeywordParameter::HasKeyword);
        // Of three words where the first has no keyword, the second is reserved. With none at all
        // it is None.
        drama->SetReservedLastChoiceItem(first == words.end() ? ItemType::None : first->ItemType);
        // Cleared before asking, so that the answer to an earlier question can't be taken for this
        // one.
        drama->SetLastChoiceItem(ItemType::None);

        ItemType answer = drama->GetReservedLastChoiceItem();
        if (const auto panel = drama->DramaKeywordChoice(); panel && !forceSkip)
        {
            drama->SetActiveTapObject(false); // taps reach only the words
            answer = co_await panel->Show(words);
            drama->SetActiveTapObject(true);
        }
        Apply(answer);
    }

    bool IsSkipEnable() const override { return true; }
    Routine Skip(bool immediately) override
    {
        const auto drama = DramaSystem::Instance();
        // Apply has already cleared _command if the question was answered, so a late Skip can't
        // log or store it twice.
        if (!_command)
            co_return;
        if (const auto panel = drama->DramaKeywordChoice())
            co_yield panel->ForceHide(immediately);
        Apply(drama->GetReservedLastChoiceItem());
    }

    // The word has to be looked up first, as the last step drops the command it is found in. An
    // answer that matches no word is stored without a log entry.
    void Apply(ItemType answer)
    {
        const auto drama = DramaSystem::Instance();
        if (const auto word = GetChoice(_command, answer))
            drama->GetDramaLogger().AddKeywordChoiceLog(word->KeywordId, word->Level, word->Message);
        drama->SetLastChoiceItem(answer);
        drama->SetReservedLastChoiceItem(ItemType::None);
        _command = nullptr;
    }

    Ref<const DramaCommandKeywordChoice> _command; // while the player is asked
};

DRAMA_COMMAND(KeywordChoice, DramaControlKeywordChoice)

} // namespace App
