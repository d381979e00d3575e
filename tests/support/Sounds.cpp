/*
 * Encodes zeroed samples with LAME and stores the mp3 under the given path.
 */
#include "support/Sounds.h"

#include <lame/lame.h>

#include <vector>

#include "engine/Files.h"

std::string silence(const std::string& path, double seconds, int rate, bool mono) {
  const auto lame = lame_init();
  lame_set_in_samplerate(lame, 44100);
  lame_set_out_samplerate(lame, rate);
  if (mono) lame_set_mode(lame, MONO);
  lame_set_quality(lame, 9);
  lame_init_params(lame);
  const int samples = int(seconds * 44100);
  std::vector<short> sound(size_t(samples) * 2);
  // Above LAME's worst case of 1.25 bytes per sample plus 7200: one second gets 98200 bytes where
  // 62325 would do.
  std::string file(size_t(samples) * 2 + 10000, '\0');
  const auto to = reinterpret_cast<unsigned char*>(file.data());
  int size = lame_encode_buffer_interleaved(lame, sound.data(), samples, to, int(file.size()));
  // Flushed bytes go behind the encoded ones; the sum cuts off the unused rest.
  size += lame_encode_flush(lame, to + size, int(file.size()) - size);
  lame_close(lame);
  Files::write(path, std::string_view(file).substr(0, size_t(size)));
  return path;
}
