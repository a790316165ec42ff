#pragma once
#include "assets/ILoadState.hpp"
#include "engine/Callback.hpp"

namespace App
{

// One load, in the hands of whoever asked for it. It keeps the asset until Cancel, Unload or its own end.
//   _tab = AssetManager::Instance()->Load<Template>("ui/Tab");
//   co_yield _tab;
//   if (!_tab->IsError()) Instantiate(_tab->Result());
template <class T>
class LoadState final : public ILoadState, public std::enable_shared_from_this<LoadState<T>>
{
public:
    using Callback = Engine::Callback<void(Ref<LoadState<T>>)>;

    LoadState(QelAssetAddress address, Callback completed)
        : ILoadState(std::move(address)),
          _completed(std::move(completed))
    {
    }

    Ref<const T> Result() const { return Loader() ? Loader()->template Result<T>() : nullptr; }
    std::vector<Asset> Results() const { return Loader() ? Loader()->Results() : std::vector<Asset>(); }

private:
    bool WantsToBeTold() const override { return bool(_completed); }
    void Tell() override { _completed(this->shared_from_this()); }

    const Callback _completed;
};

} // namespace App
