#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "kit/levelup/CommonLevelUpData.hpp"
#include "kit/levelup/CommonLevelUpParamListItem.hpp"
#include "kit/Rows.hpp"

namespace App
{

// What the panels of people and of spirits have in common: a picture, the level before and after, and what rose.
class LevelUpPanel : public QelComponent
{
protected:
    void Bind(SceneFields& fields) override;
    void ShowLevels(int32_t before, int32_t after);
    void ShowRisenValues(const std::vector<RisenValue>& values);
    Routine WaitForPicture();
    Routine WaitForTap();
    Routine Leave(Callback<void()> onLeave);

    Handle<ClipPlayer> _simpleAnimation; // "Default", "Loop", "Out"
    Handle<Image> _imageChara;
    SpriteManager::LoadInfo _loadInfo;

private:
    Handle<Label> _textLevelBefore, _textLevelAfter;
    Handle<SceneObject> _layoutGroup;
    Ref<const Template> _paramListItem;
    Ref<const Template> _tapScreen;
    Rows<CommonLevelUpParamListItem> _items;
};

} // namespace App
