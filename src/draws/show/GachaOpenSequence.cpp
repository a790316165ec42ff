#include "draws/show/GachaOpenSequence.hpp"

namespace App
{

HOVRA_COMPONENT(GachaOpenSequence)

namespace
{

constexpr size_t CellsOnRope = 5;

} // namespace

void GachaOpenSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_listItemRoot, _secondRope, _listItemTemplate, _backButton));
}

void GachaOpenSequence::WhenCreated() { UIUtil::AddListener(_backButton, {this, &GachaOpenSequence::OnTapBack}); }

void GachaOpenSequence::WhenStarted()
{
    const auto setting = SequenceManager::Instance()->GetTemporaryObject<GachaManager::OpenSetting>();
    if (!setting || setting->ItemModels.empty())
    {
        _isEnd = true;
        return;
    }
    UIUtil::SetDisplay(_secondRope, setting->ItemModels.size() > CellsOnRope);
    _resultListItems.Show(_listItemTemplate, _listItemRoot, setting->ItemModels,
        [](GachaResultListItem* cell, const auto& item) { cell->Initialize(*item); });
}

} // namespace App
