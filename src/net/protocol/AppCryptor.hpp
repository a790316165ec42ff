#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Shared
{

// The app's ciphers: AES-256 in blocks of 16 bytes with 1 to 16 pad bytes, one key for the device's files and one for
// the talk with the game server. The keys are settings of the build, shared with the local server and the content
// tools. Any thread.
class AppCryptor
{
public:
    enum class FuncType
    {
        File,
        Network
    };

    explicit AppCryptor(FuncType type) : _type(type) {}

    // None when it fails; deciphering also fails for a length or a padding that enciphering never makes.
    std::optional<std::string> Encrypt(std::string_view bytes) const { return Run(bytes, true); }
    std::optional<std::string> Decrypt(std::string_view bytes) const { return Run(bytes, false); }

private:
    std::optional<std::string> Run(std::string_view bytes, bool isEncrypting) const;

    FuncType _type;
};

inline const AppCryptor FileCryptor{AppCryptor::FuncType::File};
inline const AppCryptor NetworkCryptor{AppCryptor::FuncType::Network};

} // namespace Shared
