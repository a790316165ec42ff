#pragma once
#include "dialogs/Screen.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/SpiritIcon.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The Glims that bring shells to the wall, in the foot of its screen: events/WallDefenseSpiritBuffInfo.json
class WallDefenseSpiritBuffInfo final : public QelComponent
{
public:
    static constexpr size_t SpiritBonusMax = 3; // shown

    void Initialize(int64_t eventId, const Callback<void()>& infoButtonCallback);

private:
    struct SpiritObjectSet
    {
        Handle<SceneObject> Root;
        Handle<SpiritIcon> Icon;
        Handle<Label> Bonus;

        void Bind(SceneFields& fields) { fields.Bind(NAMED(Root, Icon, Bonus)); }
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_spiritObjects, _nullNone, _infoButton)); }
    void WhenCreated() override;

    std::vector<SpiritObjectSet> _spiritObjects;
    Handle<SceneObject> _nullNone;
    Handle<AppButton> _infoButton;
    Callback<void()> _onClickInfoButtonAction;
};

// What these Glims do, over the whole screen until it is tapped: events/WallDefenseComInfoSpiritBuff.json
class WallDefenseComInfoSpiritBuff final : public Screen
{
public:
    void Initialize(const Callback<void()>& touchBlockAction) { _touchBlockAction = touchBlockAction; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_touchBlock)); }
    void WhenCreated() override;
    void OnTapBack() override { _touchBlockAction(); }

    Handle<AppButton> _touchBlock;
    Callback<void()> _touchBlockAction;
};

} // namespace App
