-- The id of a device is a guest's password, and was stored as it is. From now on there is only its hash, which the next session adds.
UPDATE players SET notes = replace(notes, '"DeviceId":' || CAST(json(notes) -> 'DeviceId' AS TEXT) || ',', '')
WHERE notes LIKE '%"DeviceId":%';
