/*
 * Tracks the numbers by which a story's answers are remembered and fills in what its choices lack.
 * Setup collects the numbers in use and has to run before AutoAssignReadId, which could otherwise
 * give out a number that the story already has. AutoSetupImportantInfo stands apart: it uses none
 * of that state and walks the commands once, noting what each way of an important choice brings.
 */
#include "drama/file/DramaSceneDataAssist.hpp"

#include "drama/file/DramaDataConversionUtil.hpp"

#include <algorithm>
#include <set>

namespace App
{

void DramaSceneDataAssist::Setup(const DramaSceneData* scene)
{
    // Without a scene, the numbers collected before stay as they are.
    if (!scene)
        return;
    // Starts afresh, so that numbers of an earlier story don't count as taken in this one.
    _readIds = List<int32_t>::Empty();
    for (const auto& command : scene->CommandDatas)
        if (const auto choices = GetTarget<DramaCommandChoices>(command))
            for (const auto& item : choices->Items)
                if (item->ReadId > 0)
                    RegisterReadId(item->ReadId);
}

int32_t DramaSceneDataAssist::GetNextReadId() const
{
    constexpr int32_t last = DramaDataConversionUtil::ReadIdMaxValue;
    const std::set<int32_t> taken(_readIds.begin(), _readIds.end());
    const int32_t largest = taken.empty() ? 0 : *taken.rbegin();
    // Counts on from the largest and leaves gaps alone: with 3 and 7 taken, the next is 8. Only
    // once the largest possible number is taken does the search below look for the lowest gap.
    if (largest < last)
        return largest + 1;
    for (int32_t id = 1; id <= last; ++id)
        if (!taken.contains(id))
            return id;
    return 0;
}

void DramaSceneDataAssist::AutoAssignReadId(DramaSceneData& scene)
{
    for (const auto& command : scene.CommandDatas)
        if (const auto choices = GetTarget<DramaCommandChoices>(command))
            for (const auto& item : choices->Items)
                if (const int32_t id = item->ReadId > 0 ? 0 : GetNextReadId())
                {
                    // Reached only with a new number: an answer that has one keeps it, and when
                    // none is free the answer stays without.
                    item->ReadId = id;
                    // Registered at once, or the next answer would get the same number.
                    RegisterReadId(id);
                }
}

void DramaSceneDataAssist::AutoSetupImportantInfo(DramaSceneData& scene)
{
    Ref<DramaCommandChoices> choices; // whose ways are being looked through
    DramaCommandChoices::ImportantInfo* info = nullptr; // of the way that is open
    for (const auto& command : scene.CommandDatas)
    {
        const auto kind = command->Command;
        // A new choice ends the one before. If it isn't important or has no DramaCommandChoices,
        // what follows is noted nowhere until the next important one.
        if (kind == DramaCommandType::Choices || kind == DramaCommandType::KeywordChoice)
        {
            choices = GetTarget<DramaCommandChoices>(command);
            info = nullptr;
            if (!choices || !choices->IsImportantChoice)
            {
                choices = nullptr;
                continue;
            }
            // Built anew with one entry per answer, so that its indexes match those of Items and a
            // second run adds nothing twice.
            choices->ImportantInfos = List<Ref<DramaCommandChoices::ImportantInfo>>::Empty();
            for (size_t i = 0; i < choices->Items.size(); ++i)
                choices->ImportantInfos.push_back(MakeRef<DramaCommandChoices::ImportantInfo>());
        }
        else if (const auto branch = GetTarget<DramaCommandBranch>(command); branch && choices)
        {
            // Ways count from 1, so item 2 is index 1. An item of 0 wraps round to a huge value,
            // which the size check below turns away.
            const size_t way = size_t(branch->ChoiceItem) - 1;
            // The first start opens a way, and further starts are ignored until an end closes it.
            // Other kinds of branch change nothing.
            if (IsChoiceEnd(*branch))
                info = nullptr;
            else if (IsChoiceStart(*branch) && !info && way < choices->ImportantInfos.size())
                info = choices->ImportantInfos[way].get();
        }
        else if (info)
        {
            // One such command anywhere in the way is enough; later ones never clear the mark.
            info->IsBondPoint |= kind == DramaCommandType::BondPoint;
            info->IsKeyword |= kind == DramaCommandType::KeywordCollect || kind == DramaCommandType::KeywordUpgrade;
        }
    }
}

} // namespace App
