/*
 * Fills the parts of one card, and does without those that its template lacks. The setters are
 * independent of each other; Clear resets them through the same calls before a card is used for
 * another item.
 */
#include "kit/lists/ListCell.hpp"

#include "art/sprites/AssetImage.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ListCell)

void ListCell::Bind(SceneFields& fields)
{
    fields.BindOptional(
        NAMED(_frame, _picture, _kind, _stars, _kindRoot, _cover, _lock, _selected, _tick, _new, _value, _coverText));
}

void ListCell::WhenCreated()
{
    const Handle<AppButton> button = GetSceneObject()->Get<AppButton>();
    // The callback is looked up at the tap, not here, so a list can replace OnTap for each new
    // item without adding listeners.
    UIUtil::AddListener(button, {this, [this] { OnTap(); }});
    UIUtil::AddListenerLongPress(button, {this, [this] { OnPress(); }});
}

void ListCell::Clear()
{
    SetRarity(0);
    SetValue("");
    SetKind("");
    for (SceneObject* mark : {_cover, _lock, _selected, _tick, _new})
        UIUtil::SetDisplay(mark, false);
}

void ListCell::SetPicture(const std::string& path) { ShowPicture(_picture, path); }

void ListCell::SetRarity(int64_t rarity)
{
    // The pictures go from 1 to 6, so 0 takes ground_1 and 9 takes ground_6. The stars below use
    // the unclamped number: 3 lights the first three, 0 none.
    const std::string number = std::to_string(std::clamp<int64_t>(rarity, 1, 6));
    if (const Handle<Image> ground = GetSceneObject()->Get<Image>())
        ground->Picture = "card/ground_" + number;
    if (_frame)
        _frame->Picture = "card/frame_" + number;
    int64_t star = 0;
    if (_stars)
        for (SceneObject* object : _stars->Children())
            object->SetActive(star++ < rarity);
}

void ListCell::SetValue(const Text& text) { UIUtil::SetText(_value, text); }

void ListCell::SetKind(const std::string& picture)
{
    // The root is hidden too, so that no empty corner remains.
    UIUtil::SetDisplay(_kindRoot, !picture.empty());
    if (_kind)
        _kind->Picture = picture;
}

void ListCell::SetCover(bool isShown, const Text& text)
{
    UIUtil::SetDisplay(_cover, isShown);
    UIUtil::SetText(_coverText, text);
}

void ListCell::SetLock(bool isShown) { UIUtil::SetDisplay(_lock, isShown); }
void ListCell::SetSelected(bool isShown) { UIUtil::SetDisplay(_selected, isShown); }
void ListCell::SetTick(bool isShown) { UIUtil::SetDisplay(_tick, isShown); }
void ListCell::SetNew(bool isShown) { UIUtil::SetDisplay(_new, isShown); }

} // namespace App
