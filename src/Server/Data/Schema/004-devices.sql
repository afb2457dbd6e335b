-- Removes the device ids, which are the passwords of guests, from the notes. The next session of each player stores a hash instead.
UPDATE players SET notes = replace(notes, '"DeviceId":' || CAST(json(notes) -> 'DeviceId' AS TEXT) || ',', '')
WHERE notes LIKE '%"DeviceId":%';
