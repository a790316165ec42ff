#pragma once
#include "drama/stage/DramaPart.hpp"
#include "drama/talk/DramaChoiceItem.hpp"
#include "engine/ui/Image.hpp"

#include <map>

namespace App
{

// The answers to choose from: one or two. Where much depends on them they look otherwise, and the hero stands beside.
class DramaChoices final : public DramaPart
{
public:
    using ItemType = DramaCommandChoices::ItemType;

    void SetChoices(const Ref<const DramaCommandChoices>& choices);
    Routine Show(float duration);
    Routine Hide(float duration);
    ItemType GetSelectedItem() const; // None until one is tapped

    Routine ForceHide(bool immediately) override;
    void Clean() override; // also while they are still shown

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void SetDisplayLayout(bool active);
    void SetDisplayImportant(bool active);
    Handle<DramaChoiceItem> MakeItem(size_t index, size_t count) const;

    Handle<SceneObject> _layoutOne, _bgNormal;
    std::vector<Handle<SceneObject>> _layoutTwo;
    Ref<const Template> _choiceItemSinglePrefab, _choiceItemPrefab, _choiceItemLeftPrefab;
    Handle<SceneObject> _importantWindow, _charaRoot;
    Handle<ClipPlayer> _animation; // "In", "Loop", "Out"
    std::vector<Handle<Image>> _heroImages;

    std::map<ItemType, Handle<DramaChoiceItem>> _choiceItems;
    bool _isImportantChoice = false;
};

} // namespace App
