#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A run has failed: somebody who is sorry, something to know, and two ways on. Once: events/EventResultGameOver.json
class EventResultGameOver final : public QelComponent
{
public:
    Callback<void(const std::string& scene)> OnClick;

    Routine StartIn(MstEventTypeEnum eventType); // takes the loading screen away; ends when a way was chosen

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Choose(const std::string& scene);

    Handle<SceneObject> _root;
    Handle<ClipPlayer> _anim; // "Default"
    Handle<Image> _charaImage, _tipsImage;
    Handle<AppButton> _toTopButton, _toDungeonSelectButton;
    SpriteManager::LoadInfo _charaLoadInfo, _tipsLoadInfo;
    MstEventTypeEnum _eventType{};
    bool _finished = false;
};

} // namespace App
