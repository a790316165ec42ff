/*
 * Declares a score display made of six blocks with the same structure, of which Setup shows at
 * most one.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/common_names.hpp"

namespace App
{

// What somebody has reached in an event, as that event counts it: events/RankingScoreItem.json
class RankingScoreItem final : public QelComponent
{
public:
    struct Setting
    {
        MstEventTypeEnum EventType{};
        // The unit of Score depends on EventType: for Escape it is milliseconds. RankPoint is read
        // only for a season's total.
        int64_t EventId = 0, Score = 0, RankPoint = 0;
        int32_t DayOfWeek = -1; // the whole week
        // Read only for a single day of a season.
        bool IsShortPattern = false;
    };

    void Setup(const Setting& setting);

private:
    struct ScoreData
    {
        Handle<SceneObject> _root;
        Handle<Label> _textScore, _textTitle, _textRankPoint;

        void Bind(SceneFields& fields)
        {
            fields.Bind(NAMED(_root, _textScore));
            // Not each block has these labels. Setup writes the title only for _walldefence and
            // the rank points only for _seasonTotal, so those two need them in the scene.
            fields.BindOptional(NAMED(_textTitle, _textRankPoint));
        }
    };

    void Bind(SceneFields& fields) override;
    static void Show(const ScoreData& block, const std::string& score);

    ScoreData _walldefence, _escape, _rescue, _seasonTotal, _seasonDaily, _seasonDailyShort;
};

} // namespace App
