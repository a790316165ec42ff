#pragma once
#include "kit/events/RankingRankType.hpp"
#include "records/master/common_names.hpp"

namespace App
{

// Somebody's place in a ranking; in a season the class, if they have one: events/RankingNumber.json
class RankingNumber final : public QelComponent
{
public:
    enum class DispMode // how a place looks
    {
        First,
        Second,
        Third,
        High, // 4 to 99
        Middle, // to 9999
        Low,
        Outside // no place
    };

    void Setup(int64_t rank, MstSeasonChallengeRankTypeEnum rankType, MstEventTypeEnum eventType);
    static DispMode GetDispMode(int64_t rank);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_objNumbers, _rankType)); }

    std::vector<Handle<SceneObject>> _objNumbers; // each with a label, by DispMode
    Handle<RankingRankType> _rankType;
};

} // namespace App
