/*
 * Declares the row for a world layer or an event chapter, which keeps the records and the callback
 * of its last Initialize for the next tap.
 */
#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/drama_names.hpp"
#include "records/master/map_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A town or an event whose words can be looked up.
class KeywordChapterListItem final : public QelComponent
{
public:
    using OnTap = Callback<void(Ref<const MstWorldLayerRecord>, Ref<const MstDramaChapterRecord>)>;

    // Can be called again on the same row: it replaces both records and the callback.
    void Initialize(
        Ref<const MstWorldLayerRecord> worldLayer, Ref<const MstDramaChapterRecord> chapter, OnTap callback);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _nullWorldLayer, _nullEvent, _arrow;
    Handle<Image> _worldLayerImage;
    Handle<Label> _layerNumText, _layerNameText, _eventNameText;
    Handle<AppButton> _button;

    Ref<const MstWorldLayerRecord> _worldLayerRecord;
    Ref<const MstDramaChapterRecord> _dramaChapterRecord;
    OnTap _callback;
    // Outlives a single Initialize, so the next one can cancel a banner load that is still
    // running.
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
