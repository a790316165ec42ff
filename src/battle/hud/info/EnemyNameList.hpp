#pragma once
#include "battle/BattleNews.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"
#include "hub/battle/EnemySetData.hpp"

#include <deque>

namespace App
{

// Enemies of one kind and level, and how many.
class EnemyNameListItem final : public QelComponent
{
public:
    void Initialize(const EnemySetData::EnemyData& data, const std::string& name);
    void Add();
    bool IsSame(const EnemySetData::EnemyData& data) const;
    void Out(); // and away

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textLevel, _textName, _textNum, _clipPlayer)); }
    void EachFrame() override { _life.Update(); }
    Routine Leave();

    Handle<Label> _textLevel, _textName, _textNum;
    Handle<ClipPlayer> _clipPlayer;
    EnemySetData::EnemyData _data;
    int32_t _count = 0;
    Coroutine _life;
};

// Who has just appeared. All lines leave together, some time after the last one came.
class EnemyNameList final : public QelComponent
{
public:
    void SetPause(bool pause) { _isPause = pause; } // nobody comes, and none leaves

private:
    struct Arrival
    {
        EnemySetData::EnemyData Data;
        std::string Name;
    };

    static constexpr float Duration = 3;

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_layoutGroup, _prefabItem)); }
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override { _hold.reset(); }
    void AddData(EnemyActor* enemy);
    void Show(const Arrival& arrival);

    Handle<SceneObject> _layoutGroup;
    Ref<const Template> _prefabItem;
    std::deque<Arrival> _queue;
    std::vector<Handle<EnemyNameListItem>> _items;
    float _counter = 0; // seconds left
    bool _isPause = false;
    std::optional<BattleNews::Hold> _hold; // while any line is there
};

} // namespace App
