#pragma once
#include "core/actor/Actor.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

#include <array>

namespace App
{

// One answer. It has two looks, of which the choice decides.
class DramaChoiceItem final : public Actor
{
public:
    enum class PositionType
    {
        Left,
        Right
    };

    DramaChoiceItem() : Actor(ActorGroup::Object) {}

    void Initialize(bool isImportant, bool isRead); // whether the player has chosen it before
    void SetPosition(PositionType position) { _position = position; }
    void SetMessage(const std::string& message);
    Routine Show(float duration); // it can be tapped from the end of it on
    Routine Hide(float duration);
    bool IsSelected() const { return _isSelected; }

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void OnTap();

    struct Look
    {
        Handle<SceneObject> Root, Read;
        Handle<AppButton> Button;
        Handle<Label> Message;
        Handle<ClipPlayer> Animation; // "In", "LoopL" or "LoopR", "Select" or "Out"
        void Bind(SceneFields& fields) { fields.Bind(NAMED(Root, Read, Button, Message, Animation)); }
    };
    const Look& Current() const { return _isImportant ? _important : _normal; }

    Look _normal, _important;
    bool _isImportant = false, _isSelected = false;
    PositionType _position = PositionType::Right;
};

} // namespace App
