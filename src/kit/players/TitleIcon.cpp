/*
 * Turns a title id into a picture with a name on it. SetTitle looks up the record and requests the
 * loading; Load, which overrides the one of LoadingIcon, then shows or hides the image by whether
 * that record was found.
 */
#include "kit/players/TitleIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/item.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TitleIcon)

void TitleIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_image));
    fields.BindOptional(NAMED(_name));
}

void TitleIcon::WhenCreated()
{
    UIUtil::SetDisplay(_image->GetSceneObject(), false);
    LoadingIcon::WhenCreated();
}

void TitleIcon::SetTitle(int64_t titleId)
{
    // Ids of 0 and below skip the search. The record must be in place before the request, because
    // Load reads it.
    _titleRecord = titleId > 0 ? FindBy(Master().Get<MstTitleRecord>(), &MstTitleRecord::Id, titleId) : nullptr;
    _isInit = bool(_titleRecord);
    Restart();
    Request(titleId);
}

void TitleIcon::SetTitleAnyChanged(int64_t titleId)
{
    // _titleId starts at 0, so a first call with 0 returns here and the image stays hidden, as
    // WhenCreated left it.
    if (titleId == _titleId)
        return;
    _titleId = titleId;
    SetTitle(titleId);
}

void TitleIcon::Load(int64_t titleId)
{
    UIUtil::SetDisplay(_image->GetSceneObject(), bool(_titleRecord));
    if (!_titleRecord)
        return;
    UIUtil::SetText(_name, _titleRecord->Name);
    SpriteManager::SetTitleIcon(_image, titleId, _loadInfo);
}

} // namespace App
