#pragma once
#include "core/QelComponent.hpp"
#include "records/master/dungeon_names.hpp"

namespace App
{

struct ClientPartyData;
struct ClientPartyUnitData;

// Whether there is a camp on a quest's way, and somebody to cook there.
class QuestDetailMainStory final : public QelComponent
{
public:
    void Initialize(const MstDungeonRecord* dungeon, const ClientPartyData* party,
        const Ref<ClientPartyUnitData>& extraUnit, int64_t worldLayerId);
    static bool CanCook(const ClientPartyData& party, const Ref<ClientPartyUnitData>& extraUnit);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _campOk, _campNg, _nullCooking, _cookingOk, _cookingNg;
};

} // namespace App
