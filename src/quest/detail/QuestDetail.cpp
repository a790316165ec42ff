#include "quest/detail/QuestDetail.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(QuestDetail)

void QuestDetail::Bind(SceneFields&) {}

// to come
void QuestDetail::Initialize(Setting setting) { _setting = std::move(setting); }
AppButton* QuestDetail::GetTargetButton(ButtonType) const { return nullptr; }
Routine QuestDetail::FocusButton(ButtonType, Callback<void()>) { co_return; }

} // namespace App
