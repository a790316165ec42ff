#pragma once
#include "core/QelComponent.hpp"
#include "engine/Template.hpp"
#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

class AbilityPanelOpenItem final : public QelComponent
{
public:
    void SetUp(const AbilityPanelData* panel); // which one has opened, and why

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_conditionText, _panelNameText)); }

    Handle<Label> _conditionText, _panelNameText;
};

// Tells of panels that have opened: growth/PanelOpenCutIn.json. From then on they are no longer new.
class AbilityPanelCutInOpen final : public QelComponent
{
public:
    static constexpr size_t MaxItem = 4; // are named; the others open without a word

    void SetUp(const List<Ref<AbilityPanelData>>& panels);
    Routine WaitForInOut(); // until it was tapped

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_touchBlock, _animation, _openItem, _nullItemList)); }
    void WhenCreated() override;

    Handle<AppButton> _touchBlock;
    Handle<ClipPlayer> _animation; // "Default", "Out"
    Ref<const Template> _openItem;
    Handle<SceneObject> _nullItemList;
    bool _isTouch = false;
};

} // namespace App
