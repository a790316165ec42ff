#include "dungeon/core/FieldEscape.hpp"

namespace App
{

bool FieldEscape::IsDungeonEscape() const { return {}; } // to come
void FieldEscape::LoadEscapeAreaModel(BatchLoader&) const {} // to come
void FieldEscape::SetupEscapeAreaModel(const BatchLoader&) {} // to come
void FieldEscape::SetEscapeAreaPos(Vector3, int32_t) {} // to come
std::string FieldEscape::GetEscapeMessageColorTag(const std::string&) const { return {}; } // to come
void FieldEscape::SetupEscapeTime(int64_t, int64_t) {} // to come
void FieldEscape::SetInitDispEscapeTime() {} // to come
void FieldEscape::SetupEscapeInfo() {} // to come
void FieldEscape::UpdateDispEscapeTime(float) {} // to come
void FieldEscape::UpdateDispEscapeStopTime(float) {} // to come
void FieldEscape::SetDispEscapeMessage(bool) {} // to come
void FieldEscape::SetDisplayAlert(bool) {} // to come
float FieldEscape::GetEscapeTime() const { return {}; } // to come
Routine FieldEscape::PlayEscapeStartAnimation() { return {}; } // to come
Routine FieldEscape::PlayEscapeEndAnimation() { return {}; } // to come
void FieldEscape::HideEscapeAlertAnimation() {} // to come
void FieldEscape::StopEscapeLoopSe() {} // to come
void FieldEscape::SetHalfwayPoint(const Callback<void(DungeonHalfwayPointObject*)>&) {} // to come
void FieldEscape::RequestConnectAnimation() {} // to come
void FieldEscape::SetupEscapeBuff(int64_t, int64_t) {} // to come
void FieldEscape::SetupEscapeCaptureScreenButton(int64_t, int64_t, int64_t, const Ref<ClientPartyData>&) {} // to come

} // namespace App
