#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/LoadingIcon.hpp"
#include "records/master/item_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

enum class AlbumMode
{
    Browse,
    Select // one for the profile
};

// A picture in the album. One that the player doesn't have is covered, and a tap tells where it comes from.
class StillThumbnail final : public LoadingIcon
{
public:
    Callback<void(int64_t stillId)> OnTapIcon;

    void Initialize(int64_t stillId, bool isHaving, AlbumMode mode);
    bool IsChosen() const { return _selectedFrame->IsActive(); } // it is the one in the profile

private:
    void Bind(SceneFields& fields) override;
    void Load(int64_t stillId) override;
    void OnTap();

    Handle<Image> _image;
    Handle<AppButton> _button;
    Handle<SceneObject> _cover, _selectedFrame;
    Handle<Label> _name;
    Ref<const MstStillRecord> _stillRecord;
    bool _isHaving = false;
};

} // namespace App
