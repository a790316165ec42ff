#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "book/replay/BookmarkOpenInfo.hpp"
#include "records/master/map.hpp"
#include "ui/AppButton.hpp"

#include <array>

namespace App
{

// A town with its two answers, which of them counts, how far its tides are open, and the ribbon that calls the next one
// back. It decides nothing: whoever made it hears of taps, also on what can't be done.
class RedoListItem final : public QelComponent
{
public:
    enum class Mode
    {
        Normal,
        Friend // somebody else's; without the player's own answers there are only doors
    };
    using OnTap = Callback<void(Ref<CalcBookmark::CalcResult>, Handle<RedoListItem>)>;

    struct Setting
    {
        RedoListItem::Mode Mode = RedoListItem::Mode::Normal;
        Ref<const MstWorldLayerRecord> WorldLayer; // none for an empty row
        Ref<CalcBookmark::CalcResult> BookmarkCalcResult; // none: as it is for the player
        OnTap OnTapUseItem, OnTapSwitch;
    };

    void Initialize(const Setting& setting);
    void SetButtonEnabled(bool isEnabled);
    void PlayUnlockAnimation(); // of the first tide that is shut
    Ref<const MstWorldLayerRecord> GetWorldLayerRecord() const { return _setting.WorldLayer; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    bool IsLoaded() const; // only then a tap counts

    void ShowRoutes(bool isOwn);
    void ShowRoute(size_t index, MstDestinyRouteTypeFlags route, bool isOwn);
    bool IsUsable() const;

    // What there is of each answer: A, B.
    std::vector<Handle<SceneObject>> _nullCharaIcon, _selectedImage, _routeBase, _switchIcon;
    std::vector<Handle<Image>> _characterImage, _varnelDoorImage;
    std::vector<Handle<AppButton>> _characterButton;

    Handle<SceneObject> _nullModeList; // all that an empty row lacks
    Handle<Label> _labelText, _titleText;
    Handle<AppButton> _useButton, _switchButton;
    Handle<SceneObject> _useButtonCover, _nullLock; // the ribbon can't be used; the answer can't be changed
    Handle<Image> _worldLayerImage;
    std::vector<Handle<BookmarkOpenInfo>> _bookmarkOpenInfos; // by ListType
    Colour _selectedColor{1, 1, 1, 1}, _notSelectColor{0.447f, 0.447f, 0.447f, 1};

    Setting _setting;
    SpriteManager::LoadInfo _loadInfoLayerImage;
    std::array<SpriteManager::LoadInfo, 2> _loadInfoRoutes;
};

} // namespace App
