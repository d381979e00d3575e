/*
 * Encodes mono samples and writes the result to a file that the constructor opens; finish must
 * come last and just once, as it gives up the file.
 */
#include "engine/media/Mp3File.h"

#include <lame/lame.h>

#include <stdexcept>

Mp3File::Mp3File(const std::string& path, int rate) : encoder_(lame_init(), lame_close), file_(fopen(path.c_str(), "wb"), fclose) {
  if (!file_) throw std::runtime_error(path + " can't be written");
  lame_set_num_channels(encoder_.get(), 1);
  lame_set_mode(encoder_.get(), MONO);
  lame_set_in_samplerate(encoder_.get(), rate);
  lame_set_out_samplerate(encoder_.get(), rate);
  // In kilobits a second, so a minute takes about 180 kB.
  lame_set_brate(encoder_.get(), 24);
  lame_set_bWriteVbrTag(encoder_.get(), 0);  // it would stand at the file's start and tell nothing new
  if (lame_init_params(encoder_.get()) < 0) throw std::runtime_error("no MP3 of that rate");
}

void Mp3File::add(const std::vector<int16_t>& samples) {
  buffer_.resize(samples.size() * 5 / 4 + 7200);  // what the encoder may need at most
  write(lame_encode_buffer(encoder_.get(), samples.data(), nullptr, int(samples.size()), buffer_.data(), int(buffer_.size())));
}

bool Mp3File::finish() {
  buffer_.resize(7200);
  write(lame_encode_flush(encoder_.get(), buffer_.data(), int(buffer_.size())));
  // The file is closed even after a failed write, and closing can itself fail on what was still
  // buffered.
  return fclose(file_.release()) == 0 && good_;
}

// After one failure, be it a negative result of the encoder or a short write, nothing more is
// written.
void Mp3File::write(int bytes) { good_ = good_ && bytes >= 0 && fwrite(buffer_.data(), 1, size_t(bytes), file_.get()) == size_t(bytes); }
