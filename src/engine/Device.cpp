/*
 * Answers for the device through SDL and, for the network, through the system's list of
 * interfaces; the one state it keeps is the pretended platform, which outranks the real one.
 */
#include "engine/Device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>
#include <memory>
#include <optional>
#include <string_view>

namespace {
std::optional<Device::Platform> pretended;
}

Device::Platform Device::platform() {
  if (pretended) return *pretended;
  const std::string_view name = SDL_GetPlatform();
  if (name == "Android") return Platform::Android;
  if (name == "iOS") return Platform::IOS;
  if (name == "Windows") return Platform::Windows;
  return name == "Mac OS X" ? Platform::Mac : Platform::Desktop;
}

void Device::pretend(Platform platform) { pretended = platform; }

bool Device::copy(const std::string& text) { return SDL_SetClipboardText(text.c_str()) == 0; }

std::string Device::paste() {
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

bool Device::openLink(const std::string& url) {
  const bool web = url.starts_with("http://") || url.starts_with("https://");
  // Spaces and control characters are refused. Taken as unsigned, bytes above 127 pass; as signed
  // ones they would be negative and fail.
  const bool plain = std::all_of(url.begin(), url.end(), [](unsigned char c) { return c > ' ' && c != 127; });
  return web && plain && SDL_OpenURL(url.c_str()) == 0;  // hands it to the system's opener as one argument
}

int Device::memorySize() { return SDL_GetSystemRAM(); }

bool Device::online() {
  ifaddrs* all = nullptr;
  // If the list can't be read, the network counts as there.
  if (getifaddrs(&all) != 0) return true;
  const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> owner(all, freeifaddrs);
  bool cards = false;
  for (auto one = all; one; one = one->ifa_next) {
    if (one->ifa_flags & IFF_LOOPBACK) continue;
    // Set even for an interface without address or link, so a machine with an unplugged card is
    // offline, while one with loopback alone is online.
    cards = true;
    const bool address = one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    if (address && one->ifa_flags & IFF_RUNNING) return true;
  }
  return !cards;
}
