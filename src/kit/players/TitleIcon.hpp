#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/LoadingIcon.hpp"
#include "records/master/item_names.hpp"

namespace App
{

// What somebody is called along the coast: profile/TitleIcon.json
class TitleIcon final : public LoadingIcon
{
public:
    void SetTitle(int64_t titleId); // hidden for none
    void SetTitleAnyChanged(int64_t titleId); // the same, unless it is the one that was given last
    bool IsLoadFinished() const { return _titleRecord && IsIdle(); }
    const Ref<const MstTitleRecord>& TitleRecord() const { return _titleRecord; } // none when there is no such title

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Load(int64_t titleId) override;

    Handle<Image> _image;
    Handle<Label> _name; // on the picture
    Ref<const MstTitleRecord> _titleRecord;
    int64_t _titleId = 0;
};

} // namespace App
