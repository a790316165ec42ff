/*
 * Finds places by their type and switches between the camera of the whole and those of single
 * places. WhenCreated fills the lookup, hands the places their shared act settings and starts with
 * the whole view. Both Show methods turn the places' cameras off before they set the one wanted.
 */
#include "camp/field/CampFieldPositionContainer.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CampFieldPositionContainer)

void CampFieldPositionContainer::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_wholeVcam, _fieldPositions));
    fields.BindOptional(NAMED(_actSetting, _wholeVcamAnim));
}

void CampFieldPositionContainer::WhenCreated()
{
    for (const auto& place : _fieldPositions)
        if (place)
        {
            // A place without a type cannot be looked up, but it still gets its settings, and its
            // camera is switched off with the others.
            if (place->GetPosType() != MstCampFieldPositionEnum::Invalid)
                _cacheFieldPositions[place->GetPosType()] = place;
            place->SetActData(_actSetting);
        }
    ShowWhole();
}

Handle<CampFieldPosition> CampFieldPositionContainer::GetFieldPosition(MstCampFieldPositionEnum position) const
{
    const auto found = _cacheFieldPositions.find(position);
    return found == _cacheFieldPositions.end() ? nullptr : found->second;
}

void CampFieldPositionContainer::ClearPositionVirtualCamera()
{
    for (const auto& place : _fieldPositions)
        if (place)
            place->SetVirtualCamera(false);
}

void CampFieldPositionContainer::ShowWhole()
{
    ClearPositionVirtualCamera();
    UIUtil::SetDisplay(_wholeVcam, true);
}

void CampFieldPositionContainer::ShowPosition(MstCampFieldPositionEnum position)
{
    const auto place = GetFieldPosition(position);
    // Leaving before anything is switched keeps the present camera on.
    if (!place)
        return;
    ClearPositionVirtualCamera();
    UIUtil::SetDisplay(_wholeVcam, false);
    place->SetVirtualCamera(true);
}

void CampFieldPositionContainer::StopWholeVirtualCameraAnim() { UIUtil::StopSafe(_wholeVcamAnim); }

} // namespace App
