#pragma once
#include "battle/rules/status/EntityStatus.hpp"
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "core/util/ObjectPool.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

#include <deque>

namespace App
{

// How many Beats somebody has just gained.
class BpFlyText final : public QelComponent
{
public:
    struct DataSet
    {
        int32_t Value = 0;
        EntityStatus::BpState BpState{};
    };

    Callback<void(BpFlyText*)> OnFinish;

    void SetDataSet(const DataSet& dataSet);

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override { _life.Update(); }
    Routine InOut();

    Handle<ClipPlayer> _clipPlayer;
    Handle<SceneObject> _nullNormal, _nullSp; // the looks; by an ability
    std::vector<Handle<Label>> _textBps;
    std::string _format; // of the number
    Coroutine _life;
};

// Shows them one after the other.
class BpFlyTexts final : public QelComponent
{
public:
    static constexpr float BpFlyTextInterval = 0.5f; // seconds, before the first one, too
    static constexpr int BpFlyTextMaxNum = 32;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_bpFlyText)); }
    void WhenCreated() override;
    void EachFrame() override;

    Ref<const Template> _bpFlyText;
    ObjectPool<BpFlyText> _pool;
    std::deque<BpFlyText::DataSet> _queue;
    float _interval = 0;
};

} // namespace App
