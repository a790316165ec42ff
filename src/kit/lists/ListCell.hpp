#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A card in a list: templates/ui/Cell.json and what is made of it. A card may lack any of these parts.
class ListCell final : public QelComponent
{
public:
    Callback<void()> OnTap, OnPress;

    void Clear(); // all but the picture
    void SetPicture(const std::string& path); // see AssetImage
    void SetRarity(int64_t rarity); // stars, ground and frame
    void SetValue(const Text& text);
    void SetKind(const std::string& picture); // in the corner: how a weapon strikes, an element; empty for none
    void SetCover(bool isShown, const Text& text = {}); // over what can't be chosen
    void SetLock(bool isShown);
    void SetSelected(bool isShown);
    void SetTick(bool isShown); // of several that are chosen
    void SetNew(bool isShown);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<Image> _frame, _picture, _kind;
    Handle<SceneObject> _stars, _kindRoot, _cover, _lock, _selected, _tick, _new;
    Handle<Label> _value, _coverText;
};

} // namespace App
