#include "home/HomeCharacter.hpp"

#include "audio/AudioManager.hpp"

namespace App
{

HOVRA_COMPONENT(HomeCharacter)

void HomeCharacter::Bind(SceneFields&) {} // to come
void HomeCharacter::Initialize() {} // to come
bool HomeCharacter::IsReady() const { return true; } // to come
void HomeCharacter::PlayVoice(bool) {} // to come
void HomeCharacter::ChangeNextStyle() {} // to come
void HomeCharacter::ChangePrevStyle() {} // to come
void HomeCharacter::ForceClose() {} // to come
void HomeCharacter::ResetStyleIdx() {} // to come

void HomeCharacter::StopVoice() { AudioManager::StopVoiceAll(0.5f); }

} // namespace App
