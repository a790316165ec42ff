/*
 * Gives the hub its ways into the storm's model. The instance is looked up at each call, since it
 * comes and goes with its scene; without it there is no record.
 */
#include "wall/WallHooks.hpp"

#include "hub/HubHooks.hpp"
#include "wall/WallDefenseSystem.hpp"

void App::JoinWall()
{
    HubHooks::GetWallDefenseRecord = {Always, []
        {
            const auto model = WallDefenseSystem::Instance();
            return model ? model->WdRecord() : nullptr;
        }};
    HubHooks::InitWallDefenseMissionProgress = {Always, []
        {
            if (const auto model = WallDefenseSystem::Instance())
                model->InitMissionProgressData();
        }};
    HubHooks::CheckHelpNotifications = &WallDefenseSystem::CheckHelpNotifications;
}
