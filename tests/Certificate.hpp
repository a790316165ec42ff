#pragma once
#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string>

// Writes a key and a certificate for 127.0.0.1 that signs itself.
inline void MakeCertificate(const std::string& keyFile, const std::string& certificateFile)
{
    const std::string command = "openssl req -x509 -newkey rsa:2048 -nodes -subj /CN=test"
                                " -addext subjectAltName=IP:127.0.0.1 -keyout "
        + keyFile + " -out " + certificateFile + " 2>/dev/null";
    if (std::system(command.c_str()) != 0)
        throw std::runtime_error("no certificate could be made");
}

// SHA-256 of a key's public half, in base 64.
inline std::string PinOf(const std::string& keyFile)
{
    const std::string command =
        "openssl pkey -in " + keyFile + " -pubout -outform DER | openssl dgst -sha256 -binary | openssl base64";
    char pin[45] = ""; // without the line's end
    std::FILE* output = ::popen(command.c_str(), "r");
    if (!output || !std::fgets(pin, sizeof pin, output) || ::pclose(output) != 0)
        throw std::runtime_error("no pin could be made");
    return pin;
}
