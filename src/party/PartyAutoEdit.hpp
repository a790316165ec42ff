#pragma once
#include "hub/party/ClientPartyData.hpp"
#include "party/AutoGear.hpp"

namespace App
{

// A party as the game would put it together: who, where, with what. It changes nothing itself.
class PartyAutoEdit
{
public:
    struct Setting
    {
        AutoEditParam Param;
        Ref<PartyData> CurrentParty; // whatever isn't to be chosen stays as it is there
        List<Ref<PartyData>> LocalPartys; // those that are edited together with it
        const App::MightSetting* MightSetting = nullptr;
        Ref<ClientPartyUnitData> ExtraUnit; // a guest, whose character can't stand there twice
        const PartyEditQuestInfo* QuestInfo = nullptr;
        bool IsFiveMain = false; // four and a fifth in front, and nobody behind
    };
    struct Result
    {
        List<Ref<PartyUnitData>> Units; // -1 for a weapon: the style's own, since the player has none that fits
        int64_t MainSpiritUniqueIdx = 0;
    };
    static std::optional<Result> Run(const Setting& setting);
};

} // namespace App
