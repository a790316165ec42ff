// What the mission screen lists: which of the player's missions belong to each tab, and in which order.
#pragma once
#include "base/Time.hpp"
#include "menus/MissionEntry.hpp"
#include "records/master/event.hpp"
#include "records/user/item_model.hpp"
#include "records/user/mission.hpp"
#include "records/user/user_data.hpp"

#include <array>
#include <vector>

namespace App
{

// A step of a mission, as its row shows it.
struct ExtendMissionData
{
    enum class ListType // how high the row is
    {
        Small,
        Medium,
        Large
    };

    Ref<MissionData> Data;
    MstMissionCategoryEnum Category{};
    MstMissionTabEnum ForceViewTab{};
    float AchieveRate = 0;
    int64_t BorderNum = 0; // the count that the step asks for
    int64_t TagId = 0;
    int64_t Priority = 0;
    int32_t HideFlag = 0; // 1: only listed once it is done
    Time RewardEndTime;
    std::string Title;
    Text Quote;

    bool IsReceivable() const { return Data->State == MissionState::BEFORE_REWARD; }
    ListType GetListType() const;
};

using MissionRows = std::vector<Ref<ExtendMissionData>>;

// By MissionEntry::TabType.
using MissionTable = std::array<MissionRows, size_t(MissionEntry::TabType::Max)>;

MissionTable CreateMissionTable(const UserData& user, Time now);

// Whether `a` stands above `b`. Daily missions stand above endless ones whatever their priority is, so that three rows
// can each stand above the next one.
bool MissionDataCompare(const ExtendMissionData& a, const ExtendMissionData& b);
void SortMissions(MissionRows& rows);

bool IsSameStep(const MissionData& a, const MissionData& b);
// What has been achieved beyond the steps that were asked for, and can be received now.
List<Ref<MissionData>> GetContinuousGetReward(const List<Ref<MissionData>>& asked, const UserData& user);

// None when the design data lack the step.
struct MissionRewards
{
    bool IsStepThere = false;
    List<Ref<ItemModel>> Items = List<Ref<ItemModel>>::Empty();
};
MissionRewards GetMissionRewards(const MissionData& mission);

bool HasMissions(MstEventTypeEnum type, int64_t eventId);

} // namespace App
