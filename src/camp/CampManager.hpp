#pragma once
#include "core/SingletonComponent.hpp"
#include "hub/camp/CampSetting.hpp"

namespace App
{

void JoinCamp(); // opens camps after runs and from the map, from start-up on

// The door to a camp, above the screen that comes to it.
//   co_yield CampManager::Instance()->StartCamp(setting, "DungeonSelectMap");   // Hub<Camps>() makes it
//   …                                                                           // the screen hides itself
//   co_yield CampManager::Instance()->PlayCamp();
//   while (!CampManager::Instance()->IsCampFinished())
//       co_yield Frame{};
//   co_yield CampManager::Instance()->UnloadCamp();
// The loading screen stands from the start on, until play begins. What the camp has changed is with the player then.
class CampManager final : public SingletonComponent<CampManager>
{
public:
    Routine StartCamp(Ref<CampSetting> setting, std::string returnActiveSceneName);
    Routine PlayCamp();
    bool IsCampFinished() const; // also when there is none
    Routine UnloadCamp();

private:
    std::string _returnActiveSceneName;
};

} // namespace App
