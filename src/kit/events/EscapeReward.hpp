#pragma once
#include "kit/events/EscapeRankIcon.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/Rows.hpp"

namespace App
{

// What a grade of a cave brings, and how quick one has to be.
struct EscapeGrade
{
    MstEscapeClearRankTypeEnum Rank{};
    List<Ref<ItemModel>> Items;
    int32_t Time = 0; // seconds
};

// One of them in a row: events/EscapeRewardInfo.json
class EscapeRewardInfo final : public QelComponent
{
public:
    void Initialize(const EscapeGrade& grade, bool isGet); // whether the player has it

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rankIcon, _itemIcons, _timeText)); }

    Handle<EscapeRankIcon> _rankIcon;
    std::vector<Handle<ItemModelIcon>> _itemIcons;
    Handle<Label> _timeText;
};

// All of them; hidden where there are none.
class EscapeReward final : public QelComponent
{
public:
    void Initialize(const std::vector<EscapeGrade>& rewards, MstEscapeClearRankTypeEnum clearRank); // the player's best

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rewardRoot, _rewardInfo)); }

    Handle<SceneObject> _rewardRoot;
    Ref<const Template> _rewardInfo;
    Rows<EscapeRewardInfo> _rankRewardInfo;
};

} // namespace App
