#pragma once
#include "kit/events/EscapeRankIcon.hpp"
#include "kit/events/EscapeStepIcons.hpp"
#include "records/user/escape.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// One of the caves: how quickly the player got out, and the feathers that were found there: events/CaveCard.json
class EscapeQuestListItem final : public QelComponent
{
public:
    using Layer = MstEscapeLayerTypeEnum;

    Callback<void(Layer)> OnTap, OnTapDetail; // the cave, its feathers

    void Initialize(
        const Ref<const MstEscapeDungeonSetRecord>& escapeDungeon, const std::string& lock); // why it's shut

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    bool IsNew(const EscapeData* best) const;
    void ShowBest(const EscapeData* best);
    void ShowFeathers(const EscapeData* best);

    Handle<Label> _layerName, _bestTime, _feathers, _condition;
    Handle<EscapeRankIcon> _rankIcon;
    Handle<EscapeFeatherIcon> _escapeFeatherIcon;
    Handle<SceneObject> _staminaMaxText, _lock, _newIcon, _clearIcon, _completeIcon;
    Handle<AppButton> _buttonBase, _buttonDash;
    Colour _defaultColor, _maxColor; // of the feathers

    Ref<const MstEscapeDungeonSetRecord> _escapeDungeon;
};

} // namespace App
