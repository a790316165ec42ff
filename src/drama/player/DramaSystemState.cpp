// Where branches lead, what they ask, and what menus tell of the story.
#include "core/util/StringDefine.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "drama/player/DramaSystem.hpp"
#include "hub/HubBase.hpp"
#include "records/Lookups.hpp"
#include "records/master/drama.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Drops what stands from '<' to the next '>', so "<b>Hi</b>" becomes "Hi". The flag is raised
// before the letter is tested and lowered after it, which drops both brackets as well. A '<' that
// is never closed drops the rest of the text.
std::string WithoutTags(const std::string& message)
{
    std::string text;
    bool isInTag = false;
    for (const char letter : message)
    {
        isInTag |= letter == '<';
        if (!isInTag)
            text += letter;
        isInTag &= letter != '>';
    }
    return text;
}

} // namespace

// ---- ways

std::optional<int32_t> DramaSystem::GetBranchNextCommandListNo(const DramaCommandBranch& branch) const
{
    // A jump ends at the join with its label, a choice way at the choice end with its item. An
    // item of None matches nothing, and neither does a branch of another kind, so for those the
    // search runs to the end of the list and gives nullopt.
    const auto isEnd = [&branch](const DramaCommandBranch& other)
    {
        return IsJump(branch) ? IsJoin(other) && other.Label == branch.Label
                              : IsChoiceStart(branch) && IsChoiceEnd(other)
                && other.ChoiceItem != DramaCommandChoices::ItemType::None && other.ChoiceItem == branch.ChoiceItem;
    };
    // Looks forward only, from the command after the current one, and takes the first match. The
    // loop ends where GetCommandData has nothing more to give.
    for (int32_t i = CurrentCommandListNo() + 1; const auto command = GetCommandData(i); ++i)
        if (const auto other = GetTarget<DramaCommandBranch>(command); other && isEnd(*other))
            return i;
    return std::nullopt;
}

bool DramaSystem::IsConditionOk(const DramaBranchConditionData& condition) const
{
    using Kind = DramaBranchConditionData::ConditionType;
    const auto manager = DramaManager::Instance();
    switch (condition.Condition)
    {
    case Kind::None: return false;
    case Kind::DramaFlag: return manager->HasDramaFlag(condition.DramaFlagId);
    case Kind::PartyChara: return manager->HasPartyChara(condition.CharaId);
    case Kind::DestinyResult:
    {
        // Invalid is ruled out first, so it can't count as a match even if the condition's own
        // type converts to Invalid too.
        const auto route = manager->GetDestinyResultRoute(condition.DestinyResultId);
        return route != MstDestinyRouteTypeFlags::Invalid
            && route == ToMstDestinyRouteType(condition.DestinyResultRouteType);
    }
    case Kind::KingSign:
        // A condition without a style fails here before the manager is asked; the keyword case
        // below treats a missing keyword the same way.
        return condition.KingSignStyleId && manager->IsKingSign(condition.KingSignId, condition.KingSignStyleId);
    case Kind::Keyword: return condition.KeywordId && manager->HasKeyword(condition.KeywordId, condition.KeywordLv);
    }
    return false;
}

bool DramaSystem::IsBranchConditionOk(const DramaCommandBranch& branch) const
{
    // Counts the conditions that hold. With two of three met, Or passes and any other control
    // fails. The test for more than 0 matters for an empty list, where 0 == 0 would otherwise
    // pass.
    const auto count = size_t(
        std::ranges::count_if(branch.Conditions, [this](const auto& condition) { return IsConditionOk(*condition); }));
    return count > 0
        && (branch.ConditionControl == DramaCommandBranch::ConditionControlType::Or
            || count == branch.Conditions.size());
}

// Walks ahead without playing anything and returns the index of the next command that asks the
// player something, or -1 if the list runs out first. On the way it follows the branches as they
// would be taken, and passes over the ways that wouldn't be.
int32_t DramaSystem::GetNextBranchIndex() const
{
    using Control = DramaCommandBranch::ControlType;
    const int32_t current = CurrentCommandListNo();
    const auto before = GetCommandData(std::max(current - 1, 0));
    // The search normally begins one command back: at 5 it begins at 4. If 4 was itself a choice
    // or keyword choice, it begins at 5, so that the question just answered isn't found again.
    const bool isAnswered =
        before && (before->Command == DramaCommandType::Choices || before->Command == DramaCommandType::KeywordChoice);
    std::optional<DramaCommandBranch::BranchLabel> passedOver; // until a way with this label ends
    // A local copy, because the walk may change it while the real last choice must stay as it is.
    auto lastChoice = GetLastChoiceItem(); // as it will be there
    for (int32_t i = isAnswered ? current : std::max(current - 1, 0); const auto command = GetCommandData(i); ++i)
    {
        if (command->DestinyChoice || command->NameEntry)
            return i;
        const auto branch = GetTarget<DramaCommandBranch>(command);
        const Control control = branch ? branch->Control : Control::None;
        // While a way is passed over, only the join or choice end with its label counts. Jumps,
        // groups and choices inside it are ignored, since the story wouldn't reach them.
        if (passedOver)
        {
            if (branch && branch->Label == *passedOver && (IsJoin(*branch) || IsChoiceEnd(*branch)))
                passedOver.reset();
        }
        else if ((control == Control::ChoiceGroupStart && branch->ChoiceItem != lastChoice)
            || control == Control::ForceJump || (control == Control::ConditionJump && !IsBranchConditionOk(*branch)))
            passedOver = branch->Label;
        else if (command->KeywordChoice)
        {
            // A keyword choice is a stop only if at least one of its words answers HasKeyword.
            // Otherwise the walk goes on as if None had been chosen, so of the choice groups that
            // follow only those for None are entered.
            if (std::ranges::any_of(GetKeywordParameters(command), [](const auto& word) { return word.HasKeyword(); }))
                return i;
            lastChoice = DramaCommandChoices::ItemType::None;
        }
        else if (command->Choices && command->Choices->Items.size() > 1)
            return i;
    }
    // Choices with a single item don't stop the walk either, so -1 can also be the answer for a
    // story that still has such commands ahead.
    return -1;
}

std::vector<DramaKeywordChoice::KeywordParameter> DramaSystem::GetKeywordParameters(
    const DramaCommandData* command) const
{
    std::vector<DramaKeywordChoice::KeywordParameter> parameters;
    const auto choice = GetTarget<DramaCommandKeywordChoice>(command);
    if (!choice)
        return parameters;
    // Fetched once before the loop, as each item is compared with the whole list of held words.
    const auto held = DramaManager::Instance()->GetCurrentKeywords();
    for (size_t i = 0; i < std::min(choice->Items.size(), MaxKeywordChoiceNum); ++i)
    {
        const auto& item = *choice->Items[i];
        // Items without a master row for this keyword and level are left out, so the result can be
        // shorter than the command's list.
        if (!Master().Get<MstKeywordElementRecord>().Find(
                [&item](const auto& row) { return row.Id == item.KeywordId && row.Lv == item.Level; }))
            continue;
        // A higher level covers a lower one: an item that asks for level 2 is known if level 3 is
        // held, and it is still listed with level 2.
        const bool isKnown = std::ranges::any_of(
            held, [&item](const auto& word) { return word->KeywordId == item.KeywordId && word->Lv >= item.Level; });
        // The item type is the place in the command's own list, counted from 1, not in the result:
        // the third item keeps type 3 even if the second was left out. Unknown words get level 0
        // and type 0, which GetNextBranchIndex relies on through HasKeyword.
        parameters.push_back({.Id = item.KeywordId,
            .Level = isKnown ? item.Level : 0,
            .Description = item.Message,
            .ItemType = DramaCommandChoices::ItemType(isKnown ? i + 1 : 0)});
    }
    return parameters;
}

std::optional<DestinyChoiceManager::Setting> DramaSystem::PickUpDestinyChoiceData(
    const List<int64_t>& notSelectedCharaIds) const
{
    if (!_dramaSceneData || !_setting)
        return std::nullopt;
    // Takes the first destiny choice of the whole scene, wherever the story stands now.
    const auto question = std::ranges::find_if(_dramaSceneData->CommandDatas,
        [](const auto& command) { return command->Command == DramaCommandType::DestinyChoice; });
    const auto town = Master().Get<MstWorldLayerRecord>().Get(_setting->WorldLayerId);
    // The end of the list must be tested before the iterator is read. No question, no town or a
    // town without a destiny all give nullopt.
    if (question == _dramaSceneData->CommandDatas.end() || !(*question)->DestinyChoice || !town || !town->DestinyId)
        return std::nullopt;
    return DestinyChoiceManager::Setting{.ReturnActiveSceneName = GetSceneObject()->GetScene()->Name(),
        .RawCommandData = (*question)->DestinyChoice,
        .IsReplyReadPlayMode = IsReplyReadPlayMode(),
        .NotSelectedWorldLayerNpcCharaIdList = notSelectedCharaIds,
        .IsAnotherPlaying = DramaManager::Instance()->IsPlayingAnother(),
        .DestinyData = GetDestinyData(&Hub()->User(), town->DestinyId),
        .BroadcastPolicy = _broadcastPolicy};
}

// ---- for menus and for sharing

std::string DramaSystem::GetSceneTitle() const
{
    return FieldOf(Master().Get<MstDramaSceneRecord>().Get(_startDramaId), &MstDramaSceneRecord::TitleName);
}

std::string DramaSystem::GetSceneSkipTitle() const
{
    const auto scene = Master().Get<MstDramaSceneRecord>().Get(_startDramaId);
    // The scene leads to its chapter and the chapter to its town, so the lookups have to run in
    // this order.
    const auto chapter = GetChapterId(scene);
    const auto town = GetWorldLayerId(chapter);
    return StringDefine::JoinNames({FieldOf(chapter, &MstDramaChapterRecord::DisplayName),
        FieldOf(town, &MstWorldLayerRecord::PlaceName), FieldOf(scene, &MstDramaSceneRecord::TitleName)});
}

void DramaSystem::SetSnsTalkData(std::string displayName, std::string serif)
{
    _currentDisplayName = std::move(displayName);
    _currentSerif = std::move(serif);
}

std::pair<std::string, std::string> DramaSystem::GetSnsTalkData() const
{
    // Tags are taken out on reading; the stored line keeps them.
    return {_currentDisplayName, WithoutTags(_currentSerif)};
}

} // namespace App
