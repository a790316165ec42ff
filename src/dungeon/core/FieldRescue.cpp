#include "dungeon/core/FieldRescue.hpp"

namespace App
{

void FieldRescue::SetupRescueeList() {} // to come
void FieldRescue::OpenRescueeList() {} // to come
Routine FieldRescue::DisplayRescueeInfo() { return {}; } // to come
void FieldRescue::CloseRescueeDetail() {} // to come
void FieldRescue::SetupRescueeButton(const Callback<void()>&) {} // to come
void FieldRescue::UpdateRescueeButton(int32_t) {} // to come
void FieldRescue::SetDisplayRescueeButton(bool) {} // to come
DungeonRescueeActor* FieldRescue::SpawnRescueeActor(SceneObject*) { return {}; } // to come
void FieldRescue::UpdateRescuedInfo(int64_t, int64_t, int64_t) {} // to come
bool FieldRescue::IsPlayableRescueSuccess() const { return {}; } // to come
Routine FieldRescue::PlayRescueSuccess(bool) { return {}; } // to come
void FieldRescue::RecoverUnitsHp(int64_t) {} // to come
void FieldRescue::AddUnitsOdPoint(int64_t) {} // to come
void FieldRescue::SetupRescueCaptureScreenButton(int64_t, int64_t, int64_t, int64_t, const Ref<ClientPartyData>&) {
} // to come

} // namespace App
