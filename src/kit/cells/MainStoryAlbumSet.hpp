#pragma once
#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"
#include "kit/cells/StillThumbnail.hpp"

namespace App
{

// The pictures of one town in the album.
class MainStoryAlbumSet final : public QelComponent
{
public:
    Callback<void(int64_t stillId)> OnTapIcon;

    bool Initialize(int64_t layerId, AlbumMode mode); // false when there is nothing to show

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _titleText, _havingNumText;
    Handle<SceneObject> _numBadge, _stillList;
    Ref<const Template> _stillThumbnailTemplate;
    int _columnNum = 5;
    int _spacing = 20; // between rows
};

} // namespace App
