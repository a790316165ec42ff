/*
 * Plays one badge from beginning to end: looks up points and character by the bond id, lets a new
 * gauge come in, waits, sends it out and destroys it. An unknown id ends the routine with nothing
 * shown.
 */
#include "drama/keyword/DramaBondPointUp.hpp"

#include "drama/keyword/BondCharaGauge.hpp"
#include "drama/player/DramaSystem.hpp"
#include "records/master/drama.hpp"

namespace App
{

HOVRA_COMPONENT(DramaBondPointUp)

Routine DramaBondPointUp::ShowBondPointUp(int64_t bondId)
{
    const auto target = Master().Get<MstDramaBondTargetRecord>().Get(bondId);
    if (!target)
        co_return;
    const bool isAdventure = DramaSystem::Instance()->GetSetting()->IsAdvMode();
    const auto gauge = Instantiate<BondCharaGauge>(_gauge, isAdventure ? _adventureTop : _simpleTalkTop);
    gauge->Initialize(BondCharaGauge::PlayMode::Drama, target->Point, target->CharaId);
    gauge->PlayUp();
    // PlayOut stops the gauge's running routine, so calling it earlier would cut the coming short.
    while (gauge->IsPlaying())
        co_yield Frame{};
    gauge->PlayOut();
    while (gauge->IsPlaying())
        co_yield Frame{};
    // The gauge runs its own going, so it has to live until that is over.
    gauge->GetSceneObject()->Destroy();
}

} // namespace App
