/*
 * Declares the map icon that its owner sets up with a place, refreshes with the list of new
 * quests, and then asks about its state. The flags behind those questions change only in a badge
 * update, so they are as old as the last one. A tap is handed on with the icon itself, so one
 * handler can serve several icons.
 */
#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "kit/marks/CommonInfoTimeLimit.hpp"
#include "records/master/map_names.hpp"
#include "records/master/quest_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A place on the map of the coast, with what waits there: coast/PlaceIcon.json
class WorldMapPlaceIcon final : public QelComponent
{
public:
    Callback<void(Handle<WorldMapPlaceIcon>)> OnTapIcon;

    void Initialize(const Ref<const MstWorldMapPlaceRecord>& place);
    const Ref<const MstWorldMapPlaceRecord>& GetPlace() const { return _place; }
    // Needs Initialize first, as it looks up the quests of the stored place.
    void UpdateBadge(const List<int64_t>& newQuestList);
    Handle<AppButton> GetButton() const { return _button; }

    bool IsNew() const { return _isNew; }
    bool IsFragment() const { return _isFragment; }
    bool IsSideStory() const { return _isSideStory; }
    bool IsPlayable() const { return _isPlayable; } // something that was never played to its end

    void PlayIn01Anim(); // it appears
    bool IsFinishAnim(std::string_view stateName) const;
    Routine PlayIn02Anim(); // it has been seen

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    // Adds one quest to the flags; UpdateBadge resets them before the first.
    void CountIn(const MstQuestRecord* quest, const List<int64_t>& newQuestList);

    Handle<AppButton> _button;
    Handle<Image> _iconImage;
    Handle<Label> _name;
    Handle<ClipPlayer> _animation; // "In01", "In02", "Default"
    Handle<CommonBadge> _simpleBadge;
    Handle<SceneObject> _newMarkBadge, _fragmentQuestBadge, _sideStoryBadge;
    Handle<CommonInfoTimeLimit> _commonInfoTimeLimit;

    Ref<const MstWorldMapPlaceRecord> _place;
    bool _isNew = false, _isFragment = false, _isSideStory = false, _isPlayable = false;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
