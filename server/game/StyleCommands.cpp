#include "data/rules/panel/CalcAbilityPanelCondition.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/player_style.hpp"
#include "records/protocol/growth.hpp"
#include "records/user/chara.hpp"
#include "server/game/Missions.hpp"

#include <algorithm>

namespace Server
{

namespace
{

List<Ref<AbilityPanelData>> PanelsOf(const UserData& user, int64_t styleId)
{
    auto panels = List<Ref<AbilityPanelData>>::Empty();
    std::ranges::copy_if(user.AbilityPanels, std::back_inserter(panels),
        [styleId](const auto& panel) { return panel->StyleId == styleId; });
    return panels;
}

// Whether every panel could come from its old level to its new one, each with the others as they are afterwards: what
// opens a panel may be bought together with it.
bool MayRise(const MasterdataAccessor& master, const CalcAbilityPanelCondition::Setting& before,
    const CalcAbilityPanelCondition::Setting& after)
{
    for (size_t i = 0; i < after.PanelSettings.size(); ++i)
    {
        auto step = after;
        step.RemainPoint = before.RemainPoint;
        step.PanelSettings[i].CurrentPanelLv = before.PanelSettings[i].CurrentPanelLv;
        for (const auto& [panel, reason] : CalcAbilityPanelCondition::CalcPanelsCondition(master, step))
            if (reason != CalcAbilityPanelCondition::EnumPanelNgReason::None)
                return false;
    }
    return true;
}

void UsePoint(Command& command, const ProtocolAbilityPanelUsePointRequest& request,
    ProtocolAbilityPanelUsePointResponse& response)
{
    const auto& wishes = request.UsePointAbilityPanelList;
    const int64_t styleId = wishes.empty() || !wishes.front() ? 0 : wishes.front()->StyleId;
    const auto style = command.Master().Get<MstPlayerStyleRecord>().Get(styleId);
    if (!style || !GetStyleData(&command.User(), styleId))
        return command.Refuse();

    const PointTable points(command.Master().Get<MstAbilityPanelPointRecord>());
    const auto board = [&]
    {
        return CalcAbilityPanelCondition::CreateSetting(command.Master(), command.User(), *style.get(),
            PanelsOf(command.User(), styleId), GetReadDramaSceneIds(&command.User()), points);
    };
    const auto before = board();
    int64_t spent = 0;
    for (const auto& wish : wishes)
    {
        const auto isSame = [&wish](const auto& panel)
        { return panel.PanelId == wish->PanelId && panel.RarityId == wish->RarityId; };
        if (!wish || wish->StyleId != styleId || std::ranges::none_of(before.PanelSettings, isSame))
            return command.Refuse();
        const auto panels = PanelsOf(command.User(), styleId);
        const auto held = std::ranges::find_if(panels, [&isSame](const auto& panel) { return isSame(*panel.get()); });
        const int64_t usedPoint = held == panels.end() ? 0 : (*held)->UsedPoint;
        if (wish->UsedPoint < usedPoint || wish->UsedPoint - usedPoint > before.RemainPoint - spent)
            return command.Refuse();
        const int64_t more = wish->UsedPoint - usedPoint;
        spent += more;
        if (more)
            command.Change(&UserData::AbilityPanels, wish, response.UpdateUserData);
    }
    if (!MayRise(command.Master(), before, board()))
        return command.Refuse();
    CountMissions(command, MstMissionActionTypeEnum::UsePanelPt, spent, response.UpdateUserData);
}

} // namespace

void AddStyleCommands(GameServer& game) { game.On(GameServer::Access::Player, UsePoint); }

} // namespace Server
