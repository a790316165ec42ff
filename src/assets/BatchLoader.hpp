/*
 * Groups loads started through AssetManager so that a routine can wait for them as one. Load keeps
 * each state and also hands it back, and Unload lets them all go.
 */
#pragma once
#include "assets/AssetManager.hpp"

#include <algorithm>

namespace App
{

// Loads that are waited for together.
//   _batch->Load<Template>("ui/Tab");
//   _batch->Load<Picture>("icon/tide");
//   co_yield _batch;
class BatchLoader final : public WaitObject
{
public:
    template <class T>
    Ref<LoadState<T>> Load(QelAssetAddress address, typename LoadState<T>::Callback completed = {})
    {
        const auto state = AssetManager::Instance()->Load<T>(std::move(address), std::move(completed));
        _states.push_back(state);
        return state;
    }
    void Unload()
    {
        for (const auto& state : std::exchange(_states, {}))
            state->Unload();
    }
    const std::vector<Ref<ILoadState>>& States() const { return _states; }
    template <class T>
    Ref<const T> Find(std::string_view path) const // none unless it has come
    {
        // The path must match exactly, case included, unlike in AssetManager; a state of another T
        // is passed over.
        for (const auto& state : _states)
            if (state->IsDone() && !state->IsError() && state->Address().Path == path)
                if (const auto* load = dynamic_cast<const LoadState<T>*>(state.get()))
                    return load->Result();
        return nullptr;
    }

    bool IsDone() const
    {
        // True for an empty batch, so waiting on one ends at once; an aborted load counts as done,
        // too.
        return std::ranges::all_of(_states, [](const auto& state) { return state->IsDone(); });
    }
    bool KeepWaiting() override { return !IsDone(); }

private:
    std::vector<Ref<ILoadState>> _states;
};

} // namespace App
