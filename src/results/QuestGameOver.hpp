#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// After a lost dungeon: somebody who knows what helps, and the two ways on.
class QuestGameOver final : public QelComponent
{
public:
    Callback<void(std::string sceneName)> OnClick; // where the player wants to go

    Routine StartIn(int64_t worldLayerId, bool isDestinyBattle, bool isLvMaxKeywordComplete);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Choose(const std::string& sceneName, bool isUpgrade);

    Handle<SceneObject> _root;
    Handle<ClipPlayer> _anim; // "Default"
    Handle<Image> _charaImage;
    std::vector<Handle<SceneObject>> _tips; // what helps in general, and before a Question
    Handle<AppButton> _toQuestSelectButton, _toReinforceButton;
    SpriteManager::LoadInfo _charaLoadInfo;
    bool _finished = false;
};

} // namespace App
