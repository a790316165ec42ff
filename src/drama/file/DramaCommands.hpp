// What can be asked of a story's commands, and the form that the packer gives them. The records themselves stand in
// schema/drama.
#pragma once
#include "core/App.hpp"
#include "records/drama/commands.hpp"
#include "records/master/common.hpp"
#include "records/master/keyword.hpp"

#include <string>

namespace App
{

using DramaCommandType = DramaCommandData::CommandType;
using WaitCommandFlags = DramaCommandHeader::WaitCommandFlags;
constexpr auto WaitFlagNone = WaitCommandFlags(0), WaitFlagAll = WaitCommandFlags(511);

// The field that holds the payload of this kind; null for None and for a kind that nobody knows.
const FieldInfo* GetPayloadField(DramaCommandType kind);

// The payload, if the command is of that kind: GetTarget<DramaCommandTalk>(command).
template <class T>
Ref<T> GetTarget(const DramaCommandData* command)
{
    const FieldInfo* field = command ? GetPayloadField(command->Command) : nullptr;
    return field && field->Type == &TypeOf<Ref<T>>::Info ? *static_cast<const Ref<T>*>(field->In(command)) : nullptr;
}

bool HasWaitHeader(const DramaCommandData* command); // it begins later than the one before it ends
bool IsAsync(const DramaCommandData* command); // it runs beside later ones
Ref<DramaCommandData> Clone(const DramaCommandData* command);

// Leaves only what the settings of each command use.
void Clean(DramaCommandData& command);

// ---- talk, answers and ways

constexpr bool IsSide(DramaCommandTalk::WindowLayoutType layout)
{
    return layout >= DramaCommandTalk::WindowLayoutType::SideLeftMiddle
        && layout <= DramaCommandTalk::WindowLayoutType::SideRightBottom;
}

// None for ItemType::None and past the end.
Ref<DramaChoiceData> GetChoice(const DramaCommandChoices* choices, DramaCommandChoices::ItemType item);
Ref<DramaCommandKeywordChoice::ChoiceData> GetChoice(
    const DramaCommandKeywordChoice* choices, DramaCommandChoices::ItemType item);
Ref<DramaCommandDestinyChoice::RouteData> GetChoice(
    const DramaCommandDestinyChoice* choices, DramaCommandDestinyChoice::RouteType route);

constexpr size_t MaxChoiceNum = 2, MaxKeywordChoiceNum = 4, MaxDestinyRouteNum = 2, MaxConditionNum = 5;

constexpr bool IsJump(const DramaCommandBranch& branch)
{
    return branch.Control == DramaCommandBranch::ControlType::ConditionJump
        || branch.Control == DramaCommandBranch::ControlType::ForceJump;
}
constexpr bool IsJoin(const DramaCommandBranch& branch)
{
    return branch.Control == DramaCommandBranch::ControlType::Join;
}
constexpr bool IsChoiceStart(const DramaCommandBranch& branch)
{
    return branch.Control == DramaCommandBranch::ControlType::ChoiceGroupStart;
}
constexpr bool IsChoiceEnd(const DramaCommandBranch& branch)
{
    return branch.Control == DramaCommandBranch::ControlType::ChoiceGroupEnd;
}

MstDestinyRouteTypeFlags ToMstDestinyRouteType(DramaCommandDestinyChoice::RouteType route);
MstDestinyRouteTypeFlags ToMstDestinyRouteType(DramaBranchConditionData::DestinyRouteType route);

// ---- words

int32_t GetBeforeLevel(MstKeywordTypeEnum keywordType); // -1 for a type that nobody collects
int32_t GetAfterLevel(MstKeywordTypeEnum keywordType);
List<int64_t> GetSettingKeywordIds(const DramaCommandKeywordRecognition& recognition); // those that are set

// ---- places on the stage, as steps from its middle and from its front

int ToX(Shared::DramaPosition::LayerPositionType position);
int ToY(Shared::DramaPosition::LayerType layer);

} // namespace App
