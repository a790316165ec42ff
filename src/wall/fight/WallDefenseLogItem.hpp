#pragma once
#include "records/user/wall_defense.hpp"
#include "wall/fight/WallDefenseLogLabel.hpp"

namespace App
{

// What became of a foe that the player has fought, and who else was there: wall/LogItem.json
class WallDefenseLogItem final : public QelComponent
{
public:
    void Initialize(const WalldefenseRewardLog& log, const Callback<void(int64_t userId)>& onTapPlayer);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _textDate, _textMessage, _textRewardValue;
    Handle<SceneObject> _nullReward;
    Handle<WallDefenseLogLabel> _searcher, _mvp, _finisher, _ownOrder;
};

} // namespace App
